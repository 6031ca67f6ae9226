import QtQuick
import Game
import "../icons"
import "../kit"

// The way in: which area, what it pays, and what can be done before the search begins.
Item {
  id: panel
  readonly property var entrance: vm.Entrance
  anchors { fill: parent; topMargin: Theme.headerRoom; bottomMargin: Theme.footerRoom + Theme.gapL }

  Touch {
    objectName: "speechButton"
    width: parent.width * 0.36
    height: parent.height - Theme.tile
    onClicked: act("Speak")
  }
  Row {
    anchors { left: parent.left; bottom: parent.bottom; leftMargin: Theme.gapXXL }
    spacing: Theme.gapM
    Tile { objectName: "tuneUpButton"; icon: "wrench"; text: "チューンナップ"; onClicked: act("Entrance.MoveToTuneUp") }
    Tile { objectName: "achievementButton"; icon: "medal"; text: "実績"; tone: "accent"; onClicked: act("Entrance.MoveToAchievement") }
    Tile {
      objectName: "guideRankHole"
      icon: "trophy"
      text: "ランキング"
      tone: "warm"
      onClicked: act("Entrance.MoveToRanking")
      Tag { objectName: "rankingText"; anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top } visible: text !== ""; text: panel.entrance.RankingText; tone: "warm"; strong: true }
    }
  }

  Panel {
    anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
    width: Math.min(parent.width * 0.56, 1080)
    height: Math.min(parent.height, 860)

    Item {
      id: area
      objectName: "guideAreaHole"
      anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
      height: 250
      Label { anchors { left: parent.left; leftMargin: Theme.gapM } text: "探索するエリア"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
      IconButton { objectName: "previousMazeLevelButton"; anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: digits.verticalCenter } implicitWidth: Theme.touch; visible: panel.entrance.CanAccessPrevious; icon: "left"; onClicked: act("Entrance.SelectPrevious") }
      IconButton { objectName: "nextMazeLevelButton"; anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: digits.verticalCenter } implicitWidth: Theme.touch; visible: panel.entrance.CanAccessNext; icon: "right"; onClicked: act("Entrance.SelectNext") }
      Row {
        id: digits
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapL }
        spacing: Theme.gapS
        Repeater {
          model: 3
          Label {
            required property int index
            readonly property string digits: String(panel.entrance.Level)
            readonly property int place: 2 - index  // from the right
            text: place < digits.length ? digits[digits.length - 1 - place] : "0"
            size: 1.8 * Theme.sizeDisplay
            weight: Theme.heavy
            color: place < digits.length ? Theme.arsenic : Theme.gray
          }
        }
      }
      Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        spacing: Theme.gapM
        Button { objectName: "areaSelectionButton"; implicitHeight: Theme.touchSmall; icon: "list"; text: "エリア選択"; tone: "plain"; size: Theme.sizeSmall; onClicked: act("Entrance.OpenAreaSelection") }
        Tag { anchors.verticalCenter: parent.verticalCenter; visible: panel.entrance.CanLevelUpEquipment; text: "装備を強化できます"; tone: "good" }
      }
    }

    Row {
      id: rewards
      objectName: "guideRewardsHole"
      anchors { left: parent.left; right: parent.right; top: area.bottom; bottom: start.top; margins: Theme.gapL }
      spacing: Theme.gapL
      component Rewards: Box {
        id: shelf
        property string opens
        property var icons
        property string emptyText
        default property alias head: title.data
        width: (rewards.width - Theme.gapL) / 2
        height: rewards.height
        radius: Theme.radiusM
        color: Theme.tones.plain.pale
        Item { id: title; x: Theme.gapM; y: Theme.gapM; width: parent.width - 2 * x; height: Theme.touchSmall }
        Flow {
          anchors { left: title.left; right: title.right; rightMargin: -1; top: title.bottom; topMargin: Theme.gapS }
          spacing: Theme.gapS
          Repeater {
            model: shelf.icons
            IconCard { objectName: "reward"; visible: index < 8; width: Math.min(116, (title.width - 3 * Theme.gapS) / 4); height: width; icon: row; onClicked: act(shelf.opens, index) }
          }
        }
        Label { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: Theme.gapXL } visible: shelf.icons.length === 0; text: shelf.emptyText; size: Theme.sizeSmall; color: Theme.inkFaint }
      }
      Rewards {
        opens: "Entrance.OpenReward"
        icons: panel.entrance.Rewards
        emptyText: "エリアを突破すると、毎日もらえます"
        Label { anchors.verticalCenter: parent.verticalCenter; text: "毎日の報酬"; weight: Theme.heavy; color: Theme.ink }
      }
      Rewards {
        opens: "Entrance.OpenNextReward"
        icons: panel.entrance.NextRewards
        Row {
          anchors.verticalCenter: parent.verticalCenter
          spacing: Theme.gapM
          Tag { anchors.verticalCenter: parent.verticalCenter; text: "NEXT"; strong: true }
          Label { text: panel.entrance.NextRewardText.replace("\n", " "); weight: Theme.heavy; color: Theme.ink }
        }
      }
    }

    Item {
      id: start
      objectName: "guideStartHole"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      height: Theme.touchLarge + Theme.gapM
      Column {
        anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        Label { text: "指揮官ランク " + panel.entrance.PlayerRank; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
        Label { text: "制限Lv:" + panel.entrance.PlayerRank; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
      Button { objectName: "questPreparationButton"; anchors.right: parent.right; width: 460; height: parent.height; icon: "compass"; text: "探索をはじめる"; size: Theme.sizeLarge; onClicked: act("Entrance.Begin") }
    }
  }
}
