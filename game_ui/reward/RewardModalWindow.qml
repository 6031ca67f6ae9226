import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: vm.Model.Rewards.count > 5 || gems.visible ? ModalWindow.Medium : ModalWindow.SmallWide
  onPressed: button => act("Press", button)

  Lead { id: message; objectName: "message"; height: text ? implicitHeight : 0; text: vm.Model.Message }
  Grid {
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
    rows: vm.Model.Rewards
    emptyText: "報酬はありません"
    emptyIcon: "gift"
    readonly property int nameRoom: rows.count && rows.get(0).Name ? Theme.sizeHeading : 0
    cell: Qt.size(Theme.card, Theme.card + nameRoom)
    delegate: Item {
      required property var row
      required property int index
      width: list.cellWidth
      height: list.cellHeight
      IconCard {
        id: card
        objectName: "reward"
        anchors.horizontalCenter: parent.horizontalCenter
        icon: row.Icon
        onClicked: act("SelectReward", index)
      }
      Label {
        anchors { top: card.bottom; horizontalCenter: parent.horizontalCenter }
        width: Theme.card
        height: list.nameRoom
        align: Label.Center
        text: row.Name
        size: Theme.sizeNote
        weight: Theme.bold
        overflow: Label.Marquee
      }
    }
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
