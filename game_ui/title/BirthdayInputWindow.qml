import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "誕生日設定"
  okText: "決定"
  okDimmed: !vm.EnableSubmit
  closable: false
  onOk: act("Submit")
  firstField: month.field

  component Part: Row {
    id: part
    property string text
    property string unit
    property Item next
    readonly property alias field: words
    signal typed(string text)
    signal accepted()
    spacing: Theme.gapM
    TextField {
      id: words
      next: part.next?.field ?? null
      replaces: true
      width: Theme.card
      limit: 2
      counts: false
      text: part.text
      align: TextInput.AlignHCenter
      onAccepted: part.accepted()
      onEdited: typed => { part.typed(typed); text = Qt.binding(() => part.text) }  // never more than was understood
    }
    Label { height: Theme.touch; text: part.unit; size: Theme.sizeTitle; weight: Theme.bold; color: Theme.ink }
  }

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead { text: "あなたの誕生日を教えてください" }
    Row {
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapXL
      Part { id: month; objectName: "month"; next: day; text: vm.Month; unit: "月"; onTyped: text => act("InputMonth", text); onAccepted: day.field.begin() }
      Part { id: day; objectName: "day"; next: month; text: vm.Day; unit: "日"; onTyped: text => act("InputDay", text); onAccepted: act("Submit") }
    }
    Label {
      anchors.horizontalCenter: parent.horizontalCenter
      text: "※登録した誕生日はあとから変更できません"
      size: Theme.sizeSmall
      color: Theme.inkSoft
    }
  }
}
