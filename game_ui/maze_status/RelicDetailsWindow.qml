import QtQuick
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  onPressed: button => act("Press", button)
  RelicShelf { anchors.fill: parent; relics: vm.Relics; onPicked: index => act("Relics.Select", index) }
}
