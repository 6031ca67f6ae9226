import QtQuick
import Game
import "../kit"

RankingBoard {
  board: vm.Board
  onPicked: index => act("OpenUserProfileWindow", index)
  Button {
    objectName: "achievementRewardButton"
    visible: vm.HasRewards
    anchors.horizontalCenter: parent.horizontalCenter
    icon: "gift"
    tone: vm.CanRecieveReward ? "primary" : "plain"
    text: "到達報酬"
    badge: vm.CanRecieveReward ? "!" : ""
    onClicked: act("OpenAchievementRewardWindow")
  }
}
