import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  MessageText { anchors.fill: parent; text: vm.Text }
  Loading { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } visible: vm.IsLoading }
}
