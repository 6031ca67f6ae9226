import QtQuick
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: shelf.needs
  onPressed: button => act("Press", button)
  RelicShelf { id: shelf; anchors.fill: parent; relics: vm.Relics; onPicked: index => act("Relics.Select", index) }
}
