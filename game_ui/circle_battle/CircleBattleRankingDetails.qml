import QtQuick
import Game
import "../icons"
import "../kit"
import "../ranking"

RankingBoard {
  id: page
  board: vm.Board
  onPicked: index => act("OpenCircleInformationWindow", index)
  Panel {
    width: parent.width
    height: Theme.card - Theme.gapL
    Touch { anchors.fill: parent }
    Label { x: Theme.gapL; y: Theme.gapM; text: "今の順位の報酬"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    Label {
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      visible: !vm.Rewards.length
      text: "この順位には報酬がありません"
      size: Theme.sizeSmall
      color: Theme.inkSoft
    }
    Row {
      anchors { left: parent.left; leftMargin: Theme.gapL; bottom: parent.bottom; bottomMargin: Theme.gapM }
      spacing: Theme.gapM
      Repeater {
        model: vm.Rewards
        IconCard {
          required property int index
          required property var row
          objectName: "rankingReward"
          visible: index < 4
          width: Theme.touch
          height: width
          icon: row
          onClicked: act("OpenDetailWindow", index)
        }
      }
    }
    Button {
      objectName: "rewardListButton"
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "list"
      text: "一覧"
      onClicked: act("OpenRankingRewardListWindow")
    }
  }
}
