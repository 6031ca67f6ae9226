import QtQuick
import Game
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead { objectName: "titleText"; text: vm.ViewModel.Title }
    Row {
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapL
      height: Theme.sizeHeading
      Label { height: parent.height; text: vm.ViewModel.ChangeValueTitle; size: Theme.sizeLarge; color: Theme.inkSoft }
      Label { height: parent.height; text: vm.ViewModel.BeforeValue; size: Theme.sizeTitle; weight: Theme.bold }
      Icon { height: parent.height; name: "right"; size: Theme.sizeText; color: Theme.tropicalOrange }
      Label {
        objectName: "afterValueText"
        height: parent.height
        text: vm.ViewModel.AfterValue
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: vm.ViewModel.AfterValueColor
      }
    }
    Column {
      width: parent.width
      CurrencyCard { width: parent.width; card: vm.ViewModel.Free }
      CurrencyCard { width: parent.width; card: vm.ViewModel.Paid }
    }
    Label {
      objectName: "alertText"
      width: parent.width
      visible: vm.ViewModel.IsShort
      align: Label.Center
      text: "有償ジェムが不足しています"
      size: Theme.sizeSmall
      color: Theme.inkRed
    }
  }
}
