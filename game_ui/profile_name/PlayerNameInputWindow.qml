import QtQuick
import Game
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  okDimmed: !vm.InputText
  onOk: act("SubmitInput")

  Column {
    anchors.centerIn: parent
    spacing: Theme.gapL
    Label {
      width: modal.page.width
      align: Label.Center
      text: "あなたの名前を教えてください"
      size: Theme.sizeLarge
    }
    TextField {
      objectName: "input"
      anchors.horizontalCenter: parent.horizontalCenter
      text: vm.DefaultName
      limit: 12
      placeholder: "12文字まで"
      onEdited: text => act("Edit", text)
      onAccepted: act("SubmitInput")
    }
  }
}
