import QtQuick
import Game

// A sheet of paper with index tabs on its left; without categories it takes the whole page.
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

  content: [
    Panel {
      anchors { fill: parent; leftMargin: page.hasTabs ? bar.width : 0 }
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
