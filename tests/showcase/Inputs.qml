import QtQuick
import Game
import "../../game_ui/kit"

Row {
  spacing: Theme.gapXXL
  Column {
    width: 680
    spacing: Theme.gapM
    SectionTitle { width: parent.width; text: "文字" }
    TextField { width: parent.width; placeholder: "名前を入力してください"; limit: 12 }
    TextField { width: parent.width; text: "放課後の天文部"; limit: 12 }
    TextField { width: parent.width; text: "使えないことば"; limit: 12; error: "この名前は使えません" }
    SectionTitle { width: parent.width; text: "量" }
    Slider { id: volume; width: parent.width; value: 60; onMoved: value => volume.value = value }
    Slider { width: parent.width; value: 30; interactable: false }
    Stepper { value: 12; answers: false; hasReset: false; onPicked: next => value = next }
  }
  Column {
    width: 560
    spacing: Theme.gapM
    SectionTitle { width: parent.width; text: "選ぶ" }
    InfoRow {
      width: parent.width
      text: "通知"
      Toggle {
        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        checked: true
        onClicked: checked = !checked
      }
    }
    InfoRow {
      width: parent.width
      text: "振動"
      Toggle {
        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        onClicked: checked = !checked
      }
    }
    InfoRow {
      width: parent.width
      text: "使えない"
      Toggle { anchors.right: parent.right; anchors.verticalCenter: parent.verticalCenter; interactable: false }
    }
    CheckBox { text: "今日は表示しない"; checked: true; onClicked: checked = !checked }
    Row {
      spacing: Theme.gapL
      Repeater {
        id: choices
        property int picked: 1
        model: ["高画質", "標準", "省電力"]
        CheckBox { single: true; text: modelData; checked: index === choices.picked; onClicked: choices.picked = index }
      }
    }
    SectionTitle { width: parent.width; text: "進み具合" }
    ProgressBar { width: parent.width; amount: 0.35 }
    ProgressBar { width: parent.width; amount: 0.72; text: "72 / 100"; tone: "good" }
    ProgressBar { width: parent.width; amount: 1; text: "MAX"; tone: "warm" }
  }
}
