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
  default property alias sheet: inside.data
  readonly property bool hasTabs: bar.count > 0

  content: [
    Panel {
      anchors { fill: parent; leftMargin: page.hasTabs ? bar.width : 0 }
      Touch { anchors.fill: parent }
      Item { id: inside; anchors { fill: parent; margins: Theme.gapXL } }
    },
    CategoryBar { id: bar; y: Theme.radiusL; visible: page.hasTabs; onPicked: index => page.picked(index) }
  ]
}
