import QtQuick

ModalWindow {
  id: modal
  property string icon
  frame: vm.Frame
  onPressed: button => act("Press", button)
  MessageText { objectName: "body"; anchors.fill: parent; icon: modal.icon; text: vm.Body ?? "" }
}
