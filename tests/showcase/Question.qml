import QtQuick
import Game
import "../../game_ui/kit"

ModalWindow {
  title: "確認"
  okText: "解放する"
  cancelText: "やめる"
  onOk: showcase.opened = ""
  onCancel: showcase.opened = ""
  MessageText {
    anchors.fill: parent
    text: "「放課後のアトリエ」を<color=#0096ff>300ジェム</color>で解放しますか？\n解放したあとは、いつでも読み返すことができます。"
  }
}
