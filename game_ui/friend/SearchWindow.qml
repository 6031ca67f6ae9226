import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  firstField: field
  okDimmed: !vm.InputText
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead { text: vm.HeadText }
    TextField {
      id: field
      objectName: "input"
      anchors.horizontalCenter: parent.horizontalCenter
      text: vm.InputText
      limit: 32
      counts: false
      placeholder: vm.PlaceholderText
      onEdited: text => act("Edit", text)
      onAccepted: act("Press", ModalWindow.Ok)
    }
  }
}
