import QtQuick

// Rows of a published list, of any length: only what is seen exists. Rows that change keep the place.
//
//   List { rows: vm.Model.Cards; delegate: RewardCell { onClicked: act("Claim", index) } }
//
// With `across` the rows stand side by side.
ListView {
  id: list
  property var rows
  property bool across: false
  property alias emptyText: around.emptyText
  property alias emptyIcon: around.emptyIcon
  property alias paper: around.paper
  property alias opensAt: around.opensAt
  function scrollTo(row, speed) { around.scrollTo(row, speed) }

  model: rows
  orientation: across ? ListView.Horizontal : ListView.Vertical
  reuseItems: true
  clip: true
  interactive: around.overflows
  spacing: Theme.gapM
  cacheBuffer: Theme.touch * 2
  topMargin: Theme.gapS      // room for shadows and badges
  bottomMargin: across ? Theme.gapL : Theme.gapS
  leftMargin: across ? Theme.gapS : 0
  rightMargin: across ? Theme.gapS : 0
  boundsBehavior: Flickable.DragOverBounds
  function nextArrival() { return around.nextArrival() }
  Scrolls { id: around; view: list; count: list.count; emptyText: "まだ何もありません"; emptyIcon: "notebook" }
}
