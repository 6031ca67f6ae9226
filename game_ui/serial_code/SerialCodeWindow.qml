import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  firstField: field
  okDimmed: !vm.Code
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapXL
    Lead { text: "プレゼントと交換できるコードを入力してください" }
    TextField {
      id: field
      objectName: "codeInput"
      anchors.horizontalCenter: parent.horizontalCenter
      width: parent.width * 0.85
      text: vm.Code
      placeholder: "ギフトコード"
      onEdited: text => act("Write", text)
      onAccepted: act("Press", ModalWindow.Ok)
    }
  }
}
