import QtQuick
import Game

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapXL
    Label {
      width: parent.width
      align: Label.Center
      text: vm.Message ?? ""
      size: Theme.sizeLarge
      weight: Theme.medium
      color: Theme.ink
      lineHeight: 1.5
    }
    CheckBox {
      objectName: "checkButton"
      anchors.horizontalCenter: parent.horizontalCenter
      text: "今後表示しない"
      checked: vm.IsChecked ?? false
      onClicked: act("SwitchCheck")
    }
  }
}
