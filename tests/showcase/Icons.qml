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
    Row {
      readonly property var student: vm.Model.Groups.get(0).Icons[0].Icon
      spacing: Theme.gapL
      Repeater { model: [100, 45.6, 12]; StatusIcon { icon: parent.student; hpPercent: modelData } }
    }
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
