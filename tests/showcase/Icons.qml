import QtQuick
import Game
import "../../game_ui/kit"
import "../../game_ui/icons"
import "../../game_ui/sorting"

// Every kind of icon in the states that it can have, below the tools of lists that players sort and filter.
TabPage {
  SortFilterBar { id: tools; width: parent.width }
  Scroll {
    anchors { fill: parent; topMargin: tools.height + Theme.gapL }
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
            Repeater { model: row.Icons; IconCard { icon: modelData.Icon } }
          }
        }
      }
      Row {
        readonly property var student: vm.Model.Groups.get(0).Icons[0].Icon
        spacing: Theme.gapL
        Repeater { model: [100, 45.6, 12]; StatusIcon { icon: parent.student; hpPercent: modelData } }
        Repeater { model: [1, 3]; IconWithOsLevel { icon: parent.student; osLevel: modelData } }
        EncyclopediaCell { picture: "TEII/gem" }
        EncyclopediaCell { picture: "TEII/gem"; hasPilot: true }
      }
    }
  }
}
