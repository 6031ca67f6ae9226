import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  firstField: field
  okDimmed: !vm.InputText
  onOk: act("SubmitInput")

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead { text: "あなたの名前を教えてください" }
    TextField {
      id: field
      objectName: "input"
      anchors.horizontalCenter: parent.horizontalCenter
      text: vm.DefaultName
      replaces: text === vm.DefaultName
      limit: 12
      placeholder: "12文字まで"
      onEdited: text => act("Edit", text)
      onAccepted: act("SubmitInput")
    }
  }
}
