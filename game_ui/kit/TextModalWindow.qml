import QtQuick
import Game

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)

  Label {
    objectName: "body"
    anchors.fill: parent
    align: Label.Center
    verticalAlign: Label.Center
    overflow: Label.Shrink
    text: vm.Body ?? ""
    size: Theme.sizeLarge
    weight: Theme.medium
    color: Theme.ink
    lineHeight: 1.5
  }
}
