import QtQuick

ModalWindow {
  frame: vm.Frame
  needs: message.wanted + Theme.gapM + box.height
  onPressed: button => act("Press", button)
  MessageText { id: message; anchors { fill: parent; bottomMargin: box.height + Theme.gapM } text: vm.Message ?? "" }
  CheckBox {
    id: box
    objectName: "checkButton"
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    text: "今後表示しない"
    checked: vm.IsChecked ?? false
    onClicked: act("SwitchCheck")
  }
}
