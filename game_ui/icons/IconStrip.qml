import QtQuick
import "../kit"

// Icons side by side, in the middle as long as there are few. More than fit are scrolled.
//
//   IconStrip { width: parent.width; side: 130; icons: vm.Reward.Icons; onPicked: index => act("OpenDetail", index) }
Item {
  id: strip
  property var icons
  property real side: Theme.card
  property real cellHeight: side
  property bool centers: true
  property alias paper: cells.paper  // what it lies on
  property string name: "icon"
  readonly property alias count: cells.count
  readonly property real contentWidth: count * (side + Theme.gapM) - Theme.gapM + 2 * Theme.gapS
  signal picked(int index)
  implicitHeight: cellHeight + Theme.gapS + (cells.overflows ? Theme.gapL : 0)

  onSideChanged: cells.view.positionViewAtBeginning()  // other sizes would leave it somewhere between
  List {
    id: cells
    x: strip.centers ? (parent.width - width) / 2 : 0
    width: Math.min(parent.width, strip.contentWidth)
    height: parent.height
    across: true
    rows: strip.icons
    emptyText: ""
    delegate: IconCard {
      required property var modelData
      required property int index
      objectName: strip.name
      width: strip.side
      height: strip.cellHeight
      icon: modelData
      onClicked: strip.picked(index)
    }
  }
}
