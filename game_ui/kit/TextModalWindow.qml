import QtQuick

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  MessageText { objectName: "body"; anchors.fill: parent; text: vm.Body ?? "" }
}
