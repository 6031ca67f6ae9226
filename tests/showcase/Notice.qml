import QtQuick
import Game
import "../../game_ui/kit"

ModalWindow {
  title: "第三回・春の文化祭イベント「星空と放課後の約束」開催期間延長のお知らせ"
  size: ModalWindow.Large
  cancelText: "閉じる"
  secondText: "今日は表示しない"
  okText: "イベントへ移動する"
  onOk: showcase.opened = ""
  onCancel: showcase.opened = ""
  Scroll {
    anchors.fill: parent
    Label { width: parent.width; wrap: true; color: Theme.ink; text: vm.LongText }
  }
}
