import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: scroll.y + scroll.needs
  onPressed: button => act("Press", button)

  IconChange { id: icons; anchors.horizontalCenter: parent.horizontalCenter; before: vm.Model.Before; after: vm.Model.After }
  Stepper {
    id: stepper
    anchors { top: icons.bottom; topMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
    value: vm.Model.Target
    from: vm.Model.Least
    to: vm.Model.Most
    onPicked: level => act("Choose", level)
    onRefused: by => act("Refuse", by)
  }
  Scroll {
    id: scroll
    anchors { top: stepper.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
    width: parent.width
    CurrencyCards { width: parent.width; cards: vm.Model.Costs }
  }
}
