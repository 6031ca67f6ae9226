import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  title: "テキスト"
  size: ModalWindow.Large
  okText: "コピー"
  cancelText: "閉じる"
  onOk: act("Copy")
  onCancel: act("Close")
  PlainText { objectName: "textView"; anchors.fill: parent; text: vm.Text }
}
