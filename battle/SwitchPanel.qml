import QtQuick
import Game
import "../game_ui/kit"

// What developers can do to a running battle.
Panel {
  id: panel
  property var rows
  width: 420
  radius: 0
  Touch { anchors.fill: parent }
  Scroll {
    anchors { fill: parent; margins: Theme.gapM }
    Column {
      width: parent.width
      spacing: Theme.gapS
      Repeater {
        model: panel.rows
        Button {
          required property var row
          required property int index
          objectName: row.Name
          width: parent.width
          height: Theme.touchSmall
          size: Theme.sizeSmall
          tone: row.IsOn ? "primary" : "plain"
          text: row.Name
          onClicked: act("Switches.Press", index)
        }
      }
    }
  }
}
