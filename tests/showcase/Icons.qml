import QtQuick
import Game
import "../../game_ui/kit"
import "../../game_ui/icons"

// Every kind of icon, in the states that it can have.
Scroll {
  anchors { fill: parent; margins: Theme.gapL }
  Column {
    width: parent.width
    spacing: Theme.gapL
    Repeater {
      model: vm.Model.Groups
      Column {
        width: parent.width
        spacing: Theme.gapM
        SectionTitle { text: row.Name }
        Flow {
          width: parent.width
          spacing: Theme.gapM
          Repeater { model: row.Icons; ThingIcon { icon: modelData.Icon } }
        }
      }
    }
  }
}
