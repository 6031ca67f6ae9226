import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  onPressed: button => button === ModalWindow.Ok ? act("RegisterOrUnregister") : act("Press", button)

  Row {
    id: icons
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapXL
    ThingIcon { icon: vm.Model.Before }
    Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeHeading; color: Theme.tropicalOrange }
    ThingIcon { icon: vm.Model.After }
  }
  Lead { anchors { top: icons.bottom; topMargin: Theme.gapL } text: vm.Model.ConfirmationText; size: Theme.sizeText }
}
