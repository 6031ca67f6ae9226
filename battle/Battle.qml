import QtQuick
import Game
import "../game_ui/kit"

/// The scene of a battle: the world, the glass over it, and what takes the whole screen for a moment.
Item {
  anchors.fill: parent
  Touch { anchors.fill: parent; sound: ""; onClicked: act("RiseUserClickedEvent") }
  Item { objectName: "world"; anchors.fill: parent }
  CloudySky { objectName: "curtain"; anchors.fill: parent; visible: opacity > 0 }
  Item { objectName: "glass"; anchors.fill: parent }
  Item { objectName: "overlay"; anchors.fill: parent }

  Shortcut { sequence: "F2"; context: Qt.ApplicationShortcut; onActivated: act("Switches.Toggle") }
  Shortcut { sequence: "S"; context: Qt.ApplicationShortcut; onActivated: act("Switches.Skip") }
  Loader {
    active: vm.Switches.IsOpen
    height: parent.height
    sourceComponent: SwitchPanel { height: parent.height; rows: vm.Switches.Rows }
  }
}
