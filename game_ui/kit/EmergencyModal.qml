import QtQuick

ModalWindow {
  id: modal
  property string component: "EmergencyModal"
  property string body
  MessageText { objectName: "body"; anchors.fill: parent; text: modal.body }
}
