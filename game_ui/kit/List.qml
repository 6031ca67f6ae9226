import QtQuick

// Rows of a published list, of any length: only what is seen exists. Rows that change keep the place.
//
//   List { rows: vm.Model.Cards; delegate: RewardCell { onClicked: act("Claim", index) } }
ListView {
  id: list
  property var rows
  property alias emptyText: around.emptyText
  property alias emptyIcon: around.emptyIcon
  property alias paper: around.paper
  property alias opensAt: around.opensAt

  model: rows
  reuseItems: true
  clip: true
  spacing: Theme.gapM
  cacheBuffer: Theme.touch * 2
  topMargin: Theme.gapS      // room for shadows and badges
  bottomMargin: Theme.gapS
  boundsBehavior: Flickable.DragOverBounds
  function nextArrival() { return around.nextArrival() }
  Scrolls { id: around; view: list; count: list.count; emptyText: "まだ何もありません"; emptyIcon: "notebook" }
}
