import QtQuick

// The same for cells side by side. As many as fit stand in a row, from edge to edge; they share the room that is left.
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
  // A few stand in one row, or in two equal ones where the grid can be so `high` that this makes them larger.
  property real high: 0
  function sizeWith(columns) { return width / (columns * (cell.width + gap) - gap) - 0.001 }
  readonly property int half: Math.ceil(most / 2)
  readonly property real inTwoRows: Math.min(sizeWith(half), (high - 2 * Theme.gapS) / (2 * cellHeight))
  readonly property bool hasTwoRows: areFew && inTwoRows > 1.1 * sizeWith(most)
  largest: hasTwoRows ? inTwoRows : sizeWith(most)
  readonly property real inside: width / growth
  readonly property int columns: hasTwoRows ? half : Math.max(1, Math.floor((inside + gap) / (cell.width + gap)))
  readonly property int cellWidth: Math.floor((inside + gap) / columns) - gap
  readonly property int cellHeight: cell.height + gap

  view: cells
  count: cells.count
  emptyText: "まだ何もありません"

  GridView {
    id: cells
    x: Theme.gapL + (grid.centers ? Math.max(0, (grid.inside + grid.gap - count * cellWidth) / 2) : 0)
    width: grid.inside + grid.gap
    height: grid.height / grid.growth
    transformOrigin: Item.TopLeft
    scale: grid.growth
    reuseItems: true
    interactive: grid.overflows
    cellWidth: grid.cellWidth + grid.gap
    cellHeight: grid.cellHeight
    cacheBuffer: cellHeight
    topMargin: grid.centers ? Math.max(Theme.gapS, (height - contentHeight) / 2) : Theme.gapS  // room for shadows and badges
    bottomMargin: Theme.gapS
    boundsBehavior: Flickable.DragOverBounds
  }
}
