import QtQuick

ModalWindow {
  id: modal
  property string icon
  frame: vm.Frame
  needs: body.wanted
  onPressed: button => act("Press", button)
  MessageText { id: body; objectName: "body"; anchors.fill: parent; icon: modal.icon; text: vm.Body ?? "" }
}
