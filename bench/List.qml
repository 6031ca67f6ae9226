import QtQuick
import Game
import "../game_ui/kit"

List {
  id: list
  width: 900
  height: 900
  rows: vm.Rows
  delegate: Card {
    required property var row
    width: list.width
    height: Theme.touchLarge
    Row {
      anchors { fill: parent; margins: Theme.gapM }
      spacing: Theme.gapM
      Icon { name: "star" }
      Label { text: row.Name; width: 400 }
      ProgressBar { width: 200; amount: row.Part }
    }
  }
}
