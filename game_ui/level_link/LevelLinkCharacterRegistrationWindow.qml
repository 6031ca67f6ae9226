import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  onPressed: button => button === ModalWindow.Ok ? act("RegisterOrUnregister") : act("Press", button)

  IconChange { id: icons; anchors.horizontalCenter: parent.horizontalCenter; before: vm.Model.Before; after: vm.Model.After }
  Lead { anchors { top: icons.bottom; topMargin: Theme.gapL } text: vm.Model.ConfirmationText; size: Theme.sizeText }
}
