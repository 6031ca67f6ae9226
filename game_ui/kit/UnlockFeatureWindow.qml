import QtQuick

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  Icon {
    id: sign
    anchors.horizontalCenter: parent.horizontalCenter
    name: "unlock"
    size: Theme.sizeDisplay * 1.5
    color: Theme.azure
  }
  MessageText { objectName: "body"; anchors { fill: parent; topMargin: sign.height } text: vm.Body ?? "" }
}
