import QtQuick
import Game
import "../../game_ui/kit"

Sky {
  anchors.fill: parent
  Panel {
    x: 100; y: 100; width: 1000; height: 600
    Row {
      x: 40; y: 60; spacing: 30
      Repeater {
        model: ["primary", "accent", "good", "warm", "danger", "plain"]
        Button { text: "受け取る"; tone: modelData; icon: "gift" }
      }
    }
    Row {
      x: 40; y: 200; spacing: 30
      Button { text: "押せない"; interactable: false }
      Button { text: "busy"; busy: true }
      Button { text: "新しい"; badge: "3" }
      Button { text: "長い長い長い長い長い長い長い名前のボタン"; badge: "!" ; width: 300}
    }
  }
}
