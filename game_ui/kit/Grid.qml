import QtQuick

// The same for cells side by side. As many as fit stand in a row, with the room between them shared out.
//
//   Grid { rows: vm.Model.Items; cell: Qt.size(188, 188); delegate: ItemCard { … } }
GridView {
  id: grid
  property var rows
  property size cell: Qt.size(Theme.card, Theme.card)
  property int gap: Theme.gapM
  property bool centers: false    // a few cells stand in the middle
  property alias emptyText: around.emptyText
  property alias emptyIcon: around.emptyIcon
  property alias paper: around.paper
  property alias opensAt: around.opensAt
  function scrollTo(row, speed) { around.scrollTo(row, speed) }
  readonly property int columns: Math.max(1, Math.floor((width - Theme.gapL) / (cell.width + gap)))

  model: rows
  reuseItems: true
  clip: true
  interactive: around.overflows
  cellWidth: Math.floor((width - Theme.gapL) / columns)
  cellHeight: cell.height + gap
  cacheBuffer: cellHeight
  topMargin: centers ? Math.max(Theme.gapS, (height - contentHeight) / 2) : Theme.gapS  // room for shadows and badges
  leftMargin: centers ? Math.max(0, (width - count * cellWidth) / 2) : 0
  onLeftMarginChanged: contentX = -leftMargin  // cells that came later must not stay where the first ones began
  bottomMargin: Theme.gapS
  boundsBehavior: Flickable.DragOverBounds
  function nextArrival() { return around.nextArrival() }
  Scrolls { id: around; view: grid; count: grid.count; emptyText: "まだ何もありません"; emptyIcon: "notebook" }
}
