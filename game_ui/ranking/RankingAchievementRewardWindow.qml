import QtQuick
import Game
import "../icons"
import "../kit"

// The goals of a ranking. Each tells who has reached it.
ListWindow {
  size: ModalWindow.Medium
  okDimmed: !vm.CanRecieveReward
  busy: vm.IsReceiving
  rows: vm.Cards
  emptyText: "到達報酬はありません"
  delegate: Card {
    id: card
    required property var row
    required property int index
    objectName: "goal"
    width: ListView.view.width
    height: Theme.card - Theme.gapXL
    onClicked: act("OpenAchievementRankingWindow", index)
    IconCard {
      id: reward
      objectName: "rewardIcon"
      x: Theme.gapL
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchLarge + Theme.gapM
      height: width
      icon: card.row.RewardIcon
      onClicked: act("OpenDetailWindow", card.index)
    }
    Label {
      objectName: "detailText"
      anchors { left: reward.right; right: state.left; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
      wrap: true
      text: card.row.Detail
      weight: Theme.bold
    }
    Tag {
      id: state
      objectName: "progressText"
      anchors { right: more.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      strong: card.row.Completed
      tone: card.row.Completed ? "good" : "accent"
      text: card.row.Completed ? "達成済" : "挑戦中"
    }
    Icon { id: more; anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } name: "right"; size: Theme.sizeText; color: Theme.azure }
  }
}
