import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: Math.max(changes.needs, level.y + level.height)
  onPressed: button => act("Press", button)

  Item {
    id: student
    width: Theme.card * 1.8
    height: parent.height
    ThingIcon { id: icon; anchors.horizontalCenter: parent.horizontalCenter; y: Theme.gapL; icon: vm.Model.Icon }
    Label {
      id: level
      anchors { top: icon.bottom; topMargin: Theme.gapL }
      width: parent.width
      align: Label.Center
      text: "Lv. " + vm.Model.BeforeLevel + " <sprite name=right_arrow color=#ff701a> <color=#00AAB9>" + vm.Model.AfterLevel
      size: Theme.sizeTitle
      weight: Theme.heavy
    }
  }
  Scroll {
    id: changes
    anchors { left: student.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    Column {
      width: parent.width
      spacing: Theme.gapS
      SectionTitle { width: parent.width; text: "消費ジェム" }
      CurrencyCards { width: parent.width; spacing: Theme.gapS; cards: vm.Model.Gems }
      Label {
        width: parent.width
        visible: !vm.Model.CanExecute
        text: "ジェムが足りません"
        weight: Theme.bold
        color: Theme.inkRed
      }
      SectionTitle { width: parent.width; text: "返却される素材" }
      CurrencyCards { width: parent.width; spacing: Theme.gapS; cards: vm.Model.Repayment }
    }
  }
}
