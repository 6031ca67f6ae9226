import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: costs.y + costs.height + Theme.gapL + left.height
  onPressed: button => act("Press", button)
  Lead { id: head; width: parent.width; text: vm.Model.HeadText }
  IconStrip {
    id: rewards
    name: "reward"
    anchors { left: parent.left; right: parent.right; top: head.bottom; topMargin: Theme.gapM }
    side: Theme.tile - Theme.gapL
    icons: vm.Model.Rewards
    onPicked: index => act("OpenReward", index)
  }
  Column {
    id: costs
    anchors { left: parent.left; right: parent.right; top: rewards.bottom; topMargin: Theme.gapL }
    CurrencyCard { objectName: "credit"; width: parent.width; card: vm.Model.Free }
    CurrencyCard { objectName: "paidCredit"; width: parent.width; card: vm.Model.Paid }
  }
  Label { objectName: "shortageText"; visible: !vm.Model.IsSufficientStock; anchors { left: parent.left; bottom: parent.bottom } text: "ジェムが不足しています"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkRed }
  Label { id: left; objectName: "countText"; anchors { right: parent.right; bottom: parent.bottom } text: "本日の残り回数　" + vm.Model.CountText; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
}
