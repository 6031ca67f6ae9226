import QtQuick

// Rows of a published list, of any length: only what is seen exists. Rows that change keep the place.
//
//   List { rows: vm.Model.Cards; delegate: RewardCell { width: ListView.view.width; onClicked: act("Claim", index) } }
//
// With `across` the rows stand side by side.
Scrolls {
  id: list
  property alias rows: cells.model
  property alias delegate: cells.delegate
  property alias spacing: cells.spacing
  property alias contentY: cells.contentY
  property alias contentHeight: cells.contentHeight

  view: cells
  count: cells.count
  emptyText: "まだ何もありません"

  ListView {
    id: cells
    x: list.across ? 0 : Theme.gapL
    width: list.width / list.growth
    height: list.height / list.growth
    transformOrigin: Item.TopLeft
    scale: list.growth
    orientation: list.across ? ListView.Horizontal : ListView.Vertical
    reuseItems: true
    interactive: list.overflows
    spacing: Theme.gapM
    cacheBuffer: Theme.touch * 2
    topMargin: Theme.gapS      // room for shadows and badges
    bottomMargin: list.across ? Theme.gapL : Theme.gapS
    leftMargin: list.across ? Theme.gapS : 0
    rightMargin: list.across ? Theme.gapS : 0
    boundsBehavior: Flickable.DragOverBounds
  }
}
