import QtQuick
import Game
import "../icons"
import "../kit"

// The boss of the day on the left, ready for the next try. On the right lies the score card: how hard it was hit, what
// that has earned, and who has hit harder.
Page {
  id: page
  footerRoom: Theme.footerRoom
  readonly property var exercise: vm.Model
  readonly property var boss: exercise.Enemy
  onVisibleChanged: if (visible) arriving.restart()
  readonly property string tone: ({
    Normal: "good", Hard: "primary", Expert: "warm", Legend: "accent", Endless: "danger"
  })[boss.Difficulty] ?? "plain"

  // ---- The boss

  Item {
    id: arena
    visible: vm.IsOpen
    width: parent.width - card.width - Theme.gapXL
    height: parent.height

    Figure {
      objectName: "enemy"
      key: page.visible ? page.boss.Figure : ""
      x: parent.width * 0.73
      y: parent.height + Theme.footerRoom + 2.3 * Theme.card
      scale: 1.02
    }
    ColumnPanel {
      width: Math.min(540, parent.width * 0.56)
      spacing: Theme.gapS
      Tag { objectName: "difficultyLabel"; strong: true; tone: page.tone; text: page.boss.DifficultyText }
      Label { objectName: "enemyNameText"; width: parent.width; text: page.boss.Name; size: Theme.sizeTitle; weight: Theme.heavy; overflow: Label.Marquee }
      Row {
        spacing: Theme.gapS
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "clock"; size: Theme.sizeText; color: Theme.inkSoft }
        Label { objectName: "endTimeCountdownText"; anchors.verticalCenter: parent.verticalCenter; text: "集計まで " + vm.EndTimeText; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
      }
    }
    Column {
      anchors { left: parent.left; bottom: parent.bottom }
      spacing: Theme.gapM
      Box {
        anchors.horizontalCenter: parent.horizontalCenter
        width: tries.width + 2 * Theme.gapL
        height: Theme.touchSmall
        radius: Theme.roundEnds
        color: Theme.glass
        Label {
          id: tries
          objectName: "todaysRemainingCountText"
          anchors.centerIn: parent
          text: "本日あと<color=#0096ff>" + page.exercise.TodaysRemainingCount + "</color>回"
          size: Theme.sizeText
          weight: Theme.bold
        }
      }
      Button {
        objectName: "preparationButton"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 420
        height: Theme.touchLarge
        size: Theme.sizeTitle
        tone: "accent"
        icon: "target"
        text: "挑戦する"
        dimmed: page.exercise.TodaysRemainingCount === 0
        onClicked: act("MoveToQuestPreparation")
      }
    }
  }

  // ---- The score card

  Item {
    id: card
    visible: vm.IsOpen
    anchors.right: parent.right
    width: 800
    height: parent.height

    component Rise: NumberAnimation { property: "y"; duration: 300; easing.type: Easing.OutQuint }
    component Appear: NumberAnimation { property: "opacity"; from: 0; to: 1; duration: 300; easing.type: Easing.OutQuint }
    ParallelAnimation {
      id: arriving
      Rise { target: upper; from: 120; to: 0 }
      Appear { target: record }
      SequentialAnimation {
        PropertyAction { target: places; property: "opacity"; value: 0 }
        PauseAnimation { duration: 50 }
        ParallelAnimation {
          Rise { target: lower; from: 108; to: 0 }
          Appear { target: places }
        }
      }
    }

    Panel {
      id: record
      transform: Translate { id: upper }
      objectName: "guideScoreAndRewardsHole"
      width: parent.width
      height: parent.height - places.height - Theme.gapL
      Touch { anchors.fill: parent }
      Label { id: head; x: Theme.gapXL; y: Theme.gapL; text: "ベストスコア"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
      Label {
        id: score
        objectName: "scoreText"
        anchors { left: parent.left; right: parent.right; top: head.bottom; leftMargin: Theme.gapXL; rightMargin: Theme.gapXL }
        text: page.exercise.ScoreText
        size: Theme.sizeDisplay
        weight: Theme.heavy
        color: Theme.tones[page.tone].deep
      }
      Item {
        objectName: "guideRewardsHole"
        anchors { left: parent.left; right: parent.right; top: score.bottom; bottom: parent.bottom; margins: Theme.gapL; topMargin: Theme.gapM }
        SectionTitle {
          id: goals
          width: parent.width
          text: "ダメージ報酬"
          Row {
            visible: page.exercise.ProgressText !== ""
            spacing: Theme.gapS
            Label { anchors.verticalCenter: parent.verticalCenter; text: "達成度"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
            Label { objectName: "progressText"; anchors.verticalCenter: parent.verticalCenter; text: page.exercise.ProgressText; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.inkPink }
          }
        }
        List {
          id: rewards
          objectName: "rewardScrollView"
          anchors { left: parent.left; right: parent.right; top: goals.bottom; bottom: parent.bottom; topMargin: Theme.gapM }
          across: true
          spacing: Theme.gapL
          rows: page.exercise.Rewards
          emptyText: "報酬はありません"
          delegate: Item {
            id: goal
            required property var row
            required property int index
            width: Theme.card - Theme.gapL
            height: rewards.height - Theme.gapL
            IconCard { id: prize; objectName: "damageReward"; y: Theme.gapS; width: parent.width; height: width; icon: goal.row.Icon; onClicked: act("OpenDetailWindow", goal.index) }
            Tag {
              anchors { horizontalCenter: parent.horizontalCenter; top: prize.bottom; topMargin: Theme.gapM }
              strong: goal.row.IsEarned
              tone: goal.row.IsEarned ? "accent" : "plain"
              text: goal.row.Threshold
            }
          }
        }
        Arrows {
          anchors { left: rewards.left; right: rewards.right; verticalCenter: rewards.verticalCenter; leftMargin: -Theme.gapL; rightMargin: -Theme.gapL }
          height: Theme.touchSmall
          canGoBack: rewards.overflows && !rewards.atStart
          canGoOn: rewards.overflows && !rewards.atEnd
          onTurned: by => rewards.turn(by, 900)
        }
      }
    }

    Row {
      id: places
      transform: Translate { id: lower }
      anchors.bottom: parent.bottom
      width: parent.width
      height: 248
      spacing: Theme.gapL
      Panel {
        objectName: "guideRankingHole"
        width: (parent.width - parent.spacing) * 0.56
        height: parent.height
        Touch { anchors.fill: parent }
        Label { x: Theme.gapL; y: Theme.gapM; text: "最高ダメージ順位"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
        Label {
          objectName: "highestDamageRankingText"
          x: Theme.gapL
          y: Theme.gapXXL
          width: parent.width - 2 * x
          text: page.exercise.HighestDamageRankingText
          size: Theme.sizeHeading * 1.2
          weight: Theme.heavy
          color: Theme.tones.warm.deep
        }
        Row {
          anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapL }
          spacing: Theme.gapM
          component Way: Button { height: Theme.touch - Theme.gapS; size: Theme.sizeSmall; tone: "plain" }
          Way { objectName: "rankingButton"; icon: "trophy"; text: "順位"; onClicked: act("MoveToRanking") }
          Way { objectName: "rankingRewardButton"; icon: "gift"; text: "報酬"; onClicked: act("OpenRankingRewardWindow") }
        }
      }
      Panel {
        objectName: "guideExchangeHole"
        width: (parent.width - parent.spacing) * 0.44
        height: parent.height
        Touch { anchors.fill: parent }
        Touch {
          objectName: "exchangeItem"
          anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
          height: Theme.touchLarge
          onClicked: act("OpenCurrencyDetail")
          Picture { id: coin; anchors.verticalCenter: parent.verticalCenter; width: Theme.touch; height: width; key: page.exercise.CurrencyPicture }
          Label { objectName: "stockText"; anchors { left: coin.right; leftMargin: Theme.gapM; right: parent.right; verticalCenter: parent.verticalCenter } text: page.exercise.CurrencyStock; size: Theme.sizeHeading; weight: Theme.heavy }
        }
        Button {
          objectName: "exchangeButton"
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
          height: Theme.touch - Theme.gapS
          size: Theme.sizeSmall
          tone: "plain"
          icon: "exchange"
          text: "交換所"
          onClicked: act("MoveToExchange")
        }
      }
    }
  }

  EmptyNote { anchors.fill: parent; visible: !vm.IsOpen; text: "戦術演習は開催期間外です" }
  Announcement { anchors { fill: parent; leftMargin: -Theme.gapXXL; rightMargin: -Theme.gapXXL } performance: vm.Performing }
}
