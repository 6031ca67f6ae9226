import QtQuick
import Game
import "../../game_ui/kit"

ModalWindow {
  title: "アイテムの購入"
  size: ModalWindow.SmallWide
  okText: "購入する"
  okTone: "warm"
  cancelText: "キャンセル"
  firstText: "詳細"
  onOk: busy = true
  onCancel: showcase.opened = ""
  Row {
    spacing: Theme.gapXL
    Card {
      id: goods
      Picture { anchors { fill: parent; margins: Theme.gapXS } key: vm.Items.get(0).Picture; radius: Theme.radiusM }
    }
    Column {
      width: 880
      spacing: Theme.gapM
      Label { width: parent.width; text: "ひらめきノート"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink }
      Label {
        width: parent.width
        wrap: true
        text: "思いついたことを書きとめるノート。スキルを育てるのに使う。"
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
      Stepper { id: count; value: 3; to: 20; answers: false; hasReset: false; onPicked: next => value = next }
      InfoRow { width: parent.width; icon: "coin"; text: "合計"; value: (count.value * 1200).toLocaleString() }
    }
  }
}
