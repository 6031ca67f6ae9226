import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: vm.Model.Rewards.length > 5 || gems.visible ? ModalWindow.Medium : ModalWindow.SmallWide
  needs: list.y + list.needs + (gems.visible ? gems.height + Theme.gapM : 0)
  onPressed: button => act("Press", button)

  Lead { id: message; objectName: "message"; height: text ? implicitHeight : 0; text: vm.Model.Message }
  IconGrid {
    id: list
    objectName: "scrollView"
    anchors {
      top: message.bottom
      topMargin: Theme.gapM
      left: parent.left
      right: parent.right
      bottom: gems.top
      bottomMargin: gems.visible ? Theme.gapM : 0
    }
    centers: true
    lands: true
    rows: vm.Model.Rewards
    itemName: "reward"
    emptyText: "報酬はありません"
    onPicked: index => act("SelectReward", index)
  }
  CurrencyCard {
    id: gems
    objectName: "currencyCard"
    anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    visible: card
    height: visible ? implicitHeight : 0
    card: vm.Model.PaidGem
  }
}
