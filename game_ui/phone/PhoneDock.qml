import QtQuick
import Game
import "../kit"

// The ways from one feature of the phone to the others, at its lower edge.
Item {
  id: dock
  property string here             // the feature that is open
  signal picked(string type)
  width: parent.width
  height: vm.Shortcuts.length ? Theme.touchLarge : 0
  visible: height > 0
  anchors.bottom: parent.bottom

  Row {
    anchors { fill: parent; topMargin: Theme.gapS }
    Repeater {
      model: vm.Shortcuts
      Touch {
        id: way
        required property var row
        readonly property bool on: row.Type === dock.here
        objectName: "shortcut" + row.Type
        width: dock.width / 3
        height: parent.height
        sound: on ? "" : "TabSwitch"
        onClicked: if (!on) dock.picked(row.Type)
        Icon {
          id: sign
          anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapS }
          name: way.row.Icon
          size: Theme.sizeTitle
          color: way.on ? Theme.azure : Theme.inkSoft
          scale: way.pressed ? 0.9 : 1
        }
        Label {
          anchors { horizontalCenter: parent.horizontalCenter; top: sign.bottom; topMargin: Theme.gapXS }
          text: way.row.Name
          size: Theme.sizeNote
          weight: Theme.bold
          color: way.on ? Theme.inkBlue : Theme.inkSoft
        }
        Badge { anchors { left: sign.right; top: parent.top; leftMargin: -Theme.gapS } text: way.row.HasBadge ? "•" : "" }
      }
    }
  }
}
