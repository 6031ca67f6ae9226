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
  Scroll {
    anchors.fill: parent
    Label { objectName: "textView"; width: parent.width; wrap: true; text: vm.Text; size: Theme.sizeSmall }
  }
}
