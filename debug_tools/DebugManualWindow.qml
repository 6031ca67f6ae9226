import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  onPressed: button => act("Press", button)
  List {
    id: entries
    anchors { left: parent.left; right: parent.right; top: parent.top; bottom: tick.top; bottomMargin: Theme.gapM }
    rows: vm.Entries
    delegate: Item {
      id: entry
      required property var row
      width: entries.width
      height: Theme.touchLarge
      Label { id: head; width: parent.width; text: entry.row.Head; size: Theme.sizeText; weight: Theme.heavy }
      Label { anchors { left: parent.left; right: parent.right; top: head.bottom } text: entry.row.Body; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }
  CheckBox { id: tick; objectName: "checkButton"; anchors { left: parent.left; bottom: parent.bottom } text: "次から自動で開かない"; checked: vm.DisableAutoOpen; onClicked: act("Tick") }
}
