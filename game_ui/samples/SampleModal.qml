import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  MessageText { anchors.fill: parent; text: "ここに内容が入ります" }
}
