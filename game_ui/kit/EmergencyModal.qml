import QtQuick
import Game

ModalWindow {
  id: modal
  property string component: "EmergencyModal"
  property string body
  visible: false
  Label {
    objectName: "body"
    anchors.fill: parent
    align: Label.Center
    verticalAlign: Label.Center
    text: modal.body
    size: Theme.sizeLarge
    weight: Theme.medium
    color: Theme.ink
  }
}
