import QtQuick
import Game
import "../kit"

// Icons side by side, to be touched. Rows are icons, or have an `Icon`, and may have a `Name` that stands below it.
//
//   IconGrid { anchors.fill: parent; rows: vm.Model.Rewards; onPicked: index => act("SelectReward", index) }
Grid {
  id: grid
  property real size: Theme.card
  property string itemName: "icon"  // by which tests and guides find the icons
  property bool lands: false        // rewards come in one after the other
  property real since: 0
  NumberAnimation on since { running: grid.lands; from: 0; to: 60000; duration: 60000 }
  readonly property int nameRoom: rows.count && rows.get(0).Name ? Theme.sizeHeading : 0
  signal picked(int index)
  signal held(int index)

  cell: Qt.size(size, size + nameRoom)
  delegate: Item {
    required property var row
    required property int index
    width: grid.cellWidth
    height: grid.cellHeight
    IconCard {
      id: card
      objectName: grid.itemName
      anchors.horizontalCenter: parent.horizontalCenter
      width: grid.size
      height: grid.size
      icon: row.Icon ?? row
      onClicked: grid.picked(index)
      onLongPressed: grid.held(index)
      Landing { running: grid.lands; target: card; turn: index; since: grid.since }
    }
    Label {
      parent: card  // comes in with it
      anchors { top: parent.bottom; horizontalCenter: parent.horizontalCenter }
      width: grid.size
      height: grid.nameRoom
      align: Label.Center
      text: row.Name ?? ""
      size: Theme.sizeNote
      weight: Theme.bold
      overflow: Label.Marquee
    }
  }
}
