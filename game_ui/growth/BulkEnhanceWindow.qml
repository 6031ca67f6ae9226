import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: scroll.y + scroll.needs
  onPressed: button => act("Press", button)

  Row {
    id: icons
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapXL
    ThingIcon { icon: vm.Model.Before }
    Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeHeading; color: Theme.tropicalOrange }
    ThingIcon { icon: vm.Model.After }
  }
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
    Column {
      width: parent.width
      Repeater { model: vm.Model.Costs; CurrencyCard { required property var row; width: parent.width; card: row } }
    }
  }
}
