import QtQuick

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  MessageText { anchors { fill: parent; bottomMargin: box.height + Theme.gapM } text: vm.Message ?? "" }
  CheckBox {
    id: box
    objectName: "checkButton"
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    text: "今後表示しない"
    checked: vm.IsChecked ?? false
    onClicked: act("SwitchCheck")
  }
}
