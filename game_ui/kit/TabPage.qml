import QtQuick
import Game

// A sheet of paper with index tabs on its left; without categories it takes the whole width.
//
//   TabPage {
//     categories: vm.Model.Categories; current: vm.Model.Current; onPicked: index => act("Show", index)
//     …what stands on the sheet
//   }
Page {
  id: page
  property alias categories: bar.rows
  property alias current: bar.current
  signal picked(int index)
  onCurrentChanged: coming.restart()
  default property alias sheet: inside.data
  readonly property bool hasTabs: bar.count > 0
  // Where what stands on the sheet can be little, it tells its height: the sheet is then no higher than that needs.
  property real needs: Infinity
  // Where it needs no whole width either, somebody stands beside the sheet on screens that have no room below.
  property Scrolls cards: null    // that stand on the sheet
  property bool hasCompanyBeside: cards?.areFew ?? false
  readonly property real beside: hasCompanyBeside && height <= Theme.stageHeight ? Theme.card + Theme.gapXXL * 2 : 0
  readonly property real room: paper.parent.height - 2 * Theme.gapXL    // that it can have

  content: [
    Company { anchors.top: paper.bottom; room: page.height > Theme.stageHeight ? parent.height - paper.height : 0 },
    Company { anchors { top: parent.top; rightMargin: page.beside / 2 - Theme.gapL } room: page.beside ? parent.height : 0 },
    Panel {
      id: paper
      anchors { left: parent.left; right: parent.right; leftMargin: page.hasTabs ? bar.width : 0; rightMargin: page.beside }
      height: Math.round(Math.min(parent.height, Math.max(page.needs + 2 * Theme.gapXL, bar.contentHeight + 2 * bar.y)))
      Timer { id: settling; property bool done: false; interval: Theme.calm; running: !done && paper.visible; onTriggered: done = true }
      Behavior on height { enabled: settling.done; NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
      Touch { anchors.fill: parent }
      Item { id: inside; anchors { fill: parent; margins: Theme.gapXL } transform: Translate { id: aside } }
      ParallelAnimation {
        id: coming
        NumberAnimation { target: inside; property: "opacity"; from: 0.1; to: 1; duration: Theme.calm }
        NumberAnimation { target: aside; property: "x"; from: Theme.gapXL; to: 0; duration: Theme.calm; easing.type: Theme.settle }
      }
    },
    CategoryBar { id: bar; y: Theme.radiusL; visible: page.hasTabs; onPicked: index => page.picked(index) }
  ]
}
