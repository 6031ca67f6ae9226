import QtQuick
import Game
import "../icons"
import "../kit"
import "../ranking"

// Face to face with the boss. Its card hangs over its head; on the right lie the circle's notes: how it stands, what
// there is to win, and who has done most.
Page {
  id: page
  readonly property var battle: vm.Event
  readonly property var boss: vm.Enemy
  readonly property var notes: vm.Progress
  readonly property bool isWaiting: battle.ModeType === "SecondHalfWaiting"
  readonly property bool isEnded: battle.ModeType === "Ended"
  readonly property bool isHere: !!notes.SecondHalfText

  // ---- The boss

  Item {
    id: arena
    visible: vm.IsShown
    width: parent.width - side.width - Theme.gapXL
    height: parent.height

    Item {
      objectName: "enemySpineParent"
      // As far as the figure reaches, or its shadow ends above the edge of a tall screen.
      anchors { fill: parent; rightMargin: -Theme.card; bottomMargin: -Theme.gapXL - 2.4 * Theme.card }
      layer.enabled: page.isWaiting
      layer.effect: Filter { tint: Theme.black }
      Figure {
        objectName: "enemy"
        key: !page.visible ? "" : page.isEnded ? "SCS/n10001" : page.boss.Figure
        x: arena.width * (page.isEnded ? 0.5 : 0.66)
        y: parent.height
        scale: 0.98
      }
    }

    ColumnPanel {
      id: poster
      visible: !page.isEnded
      width: Math.min(540, parent.width * 0.54)
      spacing: Theme.gapS
      Row {
        spacing: Theme.gapM
        Picture { objectName: "enemyWeaknessAttribute"; width: Theme.sizeHeading; height: width; key: page.boss.WeaknessAttribute }
        Label { anchors.verticalCenter: parent.verticalCenter; text: "が弱点"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
        Tag { anchors.verticalCenter: parent.verticalCenter; visible: !page.boss.Level; strong: true; tone: "danger"; text: page.boss.Type }
      }
      Label {
        objectName: "enemyName"
        width: parent.width
        text: page.boss.Name
        size: Theme.sizeTitle
        weight: Theme.heavy
        overflow: Label.Marquee
      }
      Row {
        spacing: Theme.gapL
        Label {
          objectName: "controlRate"
          text: page.boss.ContorlRate || page.boss.Level
          size: Theme.sizeTitle
          weight: Theme.heavy
          color: page.boss.Level ? Theme.tones.danger.deep : Theme.inkBlue
        }
        Label { visible: !!page.boss.ContorlRate; anchors.verticalCenter: parent.verticalCenter; text: "制圧"; weight: Theme.bold; color: Theme.inkSoft }
      }
      ProgressBar {
        objectName: "enemyHpGauge"
        visible: !page.isWaiting
        width: parent.width
        height: Theme.sizeLarge
        tone: page.boss.HpText ? "danger" : "primary"
        amount: page.boss.HpText ? page.boss.Hp : page.boss.Beaten
        text: page.boss.HpText
      }
    }

    Row {
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
      visible: page.battle.IsBattleEnable
      spacing: Theme.gapL
      Button {
        objectName: "guideMockBattleButtonHole"
        anchors.bottom: parent.bottom
        width: 300
        tone: "plain"
        icon: "target"
        text: "模擬戦"
        onClicked: act("MoveToQuestPreparationForSimulation")
      }
      Column {
        spacing: Theme.gapS
        Box {
          visible: vm.TodayRemainingCount > 0
          anchors.horizontalCenter: parent.horizontalCenter
          width: tries.width + 2 * Theme.gapL
          height: Theme.sizeHeading
          radius: Theme.roundEnds
          color: Theme.glass
          Label {
            id: tries
            objectName: "todayRemainingCount"
            anchors.centerIn: parent
            text: "本日あと<color=#0096ff>" + vm.TodayRemainingCount + "</color>回"
            size: Theme.sizeSmall
            weight: Theme.bold
          }
        }
        Button {
          objectName: "startButton"
          width: 400
          height: Theme.touchLarge
          size: Theme.sizeTitle
          tone: "accent"
          icon: "flag"
          text: "出撃"
          dimmed: vm.TodayRemainingCount < 1
          onClicked: act("MoveToQuestPreparation")
        }
      }
    }
  }

  // ---- The notes of the circle

  Item {
    id: side
    visible: vm.IsShown
    anchors.right: parent.right
    width: Math.min(720, parent.width * 0.42)
    height: parent.height

    ColumnPanel {
      id: progress
      width: parent.width
      color: page.isHere ? Theme.tones.danger.pale : Theme.paper
      spacing: Theme.gapS
      Label {
        objectName: "currentProgress"
        width: parent.width
        text: page.notes.Progress
        size: Theme.sizeLarge
        weight: Theme.heavy
        color: page.isHere ? Theme.tones.danger.deep : Theme.ink
      }
      Item {
        visible: !page.isEnded
        width: parent.width
        height: Theme.sizeText
        Label { objectName: "period"; text: "出撃は" + page.battle.Period; size: Theme.sizeNote; color: Theme.inkSoft }
        Label {
          objectName: "secondHalf"
          visible: page.isHere
          anchors { right: parent.right; bottom: parent.bottom; bottomMargin: -Theme.gapXS }    // beside both lines
          align: Label.Center
          text: page.notes.SecondHalfText
          size: Theme.sizeSmall
          weight: Theme.heavy
          color: Theme.tones.danger.deep
        }
      }
      Row {
        visible: !!page.notes.FirstHalfText
        spacing: Theme.gapM
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "clock"; size: Theme.sizeText; color: Theme.azure }
        Label { anchors.verticalCenter: parent.verticalCenter; width: Math.min(implicitWidth, progress.width * 0.5); text: page.notes.FirstHalfText; size: Theme.sizeSmall; weight: Theme.bold }
        Label { objectName: "timeRemaining"; anchors.verticalCenter: parent.verticalCenter; text: vm.NextPhaseTimeRemaining; size: Theme.sizeText; weight: Theme.heavy; color: Theme.inkBlue }
      }
      InfoRow { width: parent.width; icon: "crown"; text: "現在の順位"; value: page.notes.CurrentRanking + page.notes.RankingUnit; valueColor: Theme.tones.warm.deep }
      Item {
        width: parent.width
        height: last.height
        InfoRow { id: last; objectName: "previousDamage"; width: parent.width; icon: "sword"; text: "前回のダメージ"; value: page.notes.PreviousDamage }
        DifficultyTag {
          objectName: "previosDifficulty"
          visible: text && difficulty !== "SecondHalf"    // there is only one then
          anchors { verticalCenter: parent.verticalCenter; horizontalCenter: parent.horizontalCenter }
          difficulty: page.notes.PreviousDifficulty
        }
      }
      InfoRow { objectName: "contribution"; width: parent.width; icon: "heart"; text: page.notes.ContriubteLabel; value: page.notes.ContriubteValue; valueColor: Theme.inkBlue }
    }

    Panel {
      id: rewards
      objectName: "guideRewardHole"
      visible: !page.isEnded
      anchors { top: progress.bottom; topMargin: Theme.gapL }
      width: parent.width
      height: visible ? Theme.card + Theme.gapM : 0
      Touch { anchors.fill: parent }
      Row {
        anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapL
        component Things: Column {
          id: things
          property string name
          property alias icons: all.model
          signal picked(int index)
          visible: all.count > 0
          spacing: Theme.gapS
          Tag { text: things.name }
          Row {
            spacing: Theme.gapS
            Repeater {
              id: all
              IconCard {
                required property int index
                required property var row
                visible: index < 3
                width: Theme.touchLarge - Theme.gapS
                height: width
                icon: row
                onClicked: things.picked(index)
              }
            }
          }
        }
        Things { objectName: "controlRewards"; name: "次の制圧報酬"; icons: vm.Rewards.ControlRewardIconArgs; onPicked: index => act("OpenControlReward", index) }
        Things { objectName: "suppressionRewards"; name: "討伐報酬"; icons: vm.Rewards.SuppressionRewardIconArgs; onPicked: index => act("OpenSuppressionReward", index) }
      }
      IconButton {
        objectName: "confrimRewardButton"
        anchors { right: parent.right; top: parent.top; margins: Theme.gapM }
        icon: "list"
        onClicked: act("OpenRewardWindow")
      }
    }

    Panel {
      anchors { top: rewards.visible ? rewards.bottom : progress.bottom; topMargin: Theme.gapL }
      width: parent.width
      height: Math.min(parent.height - y, best.height + contributors.height + 2 * Theme.gapM)
      Touch { anchors.fill: parent }
      SectionTitle {
        id: best
        x: Theme.gapL
        y: Theme.gapS
        width: parent.width - 2 * x
        text: vm.Ranking.ContributeRankingLabel
        IconButton { objectName: "contributeRankingButton"; icon: "right"; width: Theme.touchSmall * 0.8; onClicked: act("MoveToContributeRanking") }
      }
      Column {
        id: contributors
        anchors { top: best.bottom; topMargin: Theme.gapXS; left: parent.left; right: parent.right; margins: Theme.gapL }
        Repeater {
          model: vm.Ranking.CellArgs
          Touch {
            id: cell
            required property int index
            required property var row
            objectName: "contributor"
            width: parent.width
            height: Theme.touchSmall + Theme.gapXS
            onClicked: act("OpenUserProfileWindow", index)
            Box { visible: cell.row.IsOwn; anchors { fill: parent; margins: Theme.gapXS; leftMargin: -Theme.gapS; rightMargin: -Theme.gapS } radius: Theme.radiusS; color: Theme.tones.primary.pale }
            RankMedal { id: medal; anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeHeading; height: width; rank: cell.index + 1 }
            ThingIcon { id: face; anchors { left: medal.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } width: Theme.sizeHeading + Theme.gapXS; height: width; icon: cell.row.Icon }
            Label { anchors { left: face.right; right: value.left; margins: Theme.gapM; verticalCenter: parent.verticalCenter } text: cell.row.UserName; size: Theme.sizeSmall; weight: Theme.bold }
            Label { id: value; anchors { right: parent.right; verticalCenter: parent.verticalCenter } text: cell.row.ContributeValue; size: Theme.sizeText; weight: Theme.heavy; color: Theme.inkBlue }
          }
        }
      }
    }
  }
}
