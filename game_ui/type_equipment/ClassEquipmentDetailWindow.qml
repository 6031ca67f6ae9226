import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  Row {
    id: head
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapXL
    ThingIcon { icon: vm.Model.Icon }
    Column {
      width: 520
      spacing: Theme.gapXS
      Row {
        spacing: Theme.gapM
        Label { text: vm.Model.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
        Label { anchors.verticalCenter: parent.verticalCenter; text: vm.Model.Level; weight: Theme.bold; color: Theme.inkBlue }
      }
      InfoRow { width: parent.width; height: Theme.sizeHeading; text: "HP"; value: vm.Model.Hp }
      InfoRow { width: parent.width; height: Theme.sizeHeading; text: "攻撃力"; value: vm.Model.Attack }
      InfoRow { width: parent.width; height: Theme.sizeHeading; text: "防御力"; value: vm.Model.Defense }
    }
  }
  Label {
    anchors { left: parent.left; right: parent.right; top: head.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    wrap: true
    align: Label.Center
    text: vm.Model.Detail
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
}
