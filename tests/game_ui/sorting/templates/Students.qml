import QtQuick
import Game
import "../../../../game_ui/kit"
import "../../../../game_ui/sorting"

TabPage {
  SortFilterBar { width: parent.width }
  Label { objectName: "names"; anchors.centerIn: parent; text: vm.Names }
}
