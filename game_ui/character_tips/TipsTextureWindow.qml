import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Small
  onPressed: button => act("Press", button)
  AttributeChart { anchors.centerIn: parent }
}
