import QtQuick

// The same for cells side by side. As many as fit stand in a row, with the room between them shared out.
//
//   Grid { rows: vm.Model.Items; cell: Qt.size(188, 188); delegate: ItemCard { … } }
Scrolls {
  id: grid
  property alias rows: cells.model
  property alias delegate: cells.delegate
  property alias contentY: cells.contentY
  property alias contentHeight: cells.contentHeight
  property size cell: Qt.size(Theme.card, Theme.card)
  property int gap: Theme.gapM
  property bool centers: false    // a few cells stand in the middle
  readonly property int columns: Math.max(1, Math.floor((width + gap) / (cell.width + gap)))
  readonly property int cellWidth: Math.floor(width / columns)
  readonly property int cellHeight: cell.height + gap

  view: cells
  count: cells.count
  emptyText: "まだ何もありません"

  GridView {
    id: cells
    x: Theme.gapL + (grid.centers ? Math.max(0, (grid.width - count * cellWidth) / 2) : 0)
    width: grid.width
    height: grid.height
    reuseItems: true
    interactive: grid.overflows
    cellWidth: grid.cellWidth
    cellHeight: grid.cellHeight
    cacheBuffer: cellHeight
    topMargin: grid.centers ? Math.max(Theme.gapS, (height - contentHeight) / 2) : Theme.gapS  // room for shadows and badges
    bottomMargin: Theme.gapS
    boundsBehavior: Flickable.DragOverBounds
  }
}
