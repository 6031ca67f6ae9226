import QtQuick
import Game

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "lock_open"; size: Theme.sizeDisplay * 1.5; color: Theme.azure }
    Label {
      width: parent.width
      align: Label.Center
      text: vm.Body ?? ""
      size: Theme.sizeLarge
      weight: Theme.medium
      color: Theme.ink
      lineHeight: 1.5
    }
  }
}
