import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  title: "例外ログ"
  size: ModalWindow.Large
  scale: vm.IsHidden ? 0 : 1
  okText: "送信"
  cancelText: "閉じる"
  onOk: act("Send")
  onCancel: act("Close")
  PlainText { objectName: "exceptionMessageText"; anchors.fill: parent; text: vm.Text }
}
