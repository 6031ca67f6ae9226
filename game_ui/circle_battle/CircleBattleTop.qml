import QtQuick
import Game
import "../circle"
import "../kit"

// The war room of the circle: the navigator reports what the boss is up to, the board says how the circle stands, and
// the flag leads out to the battle.
Page {
  id: page
  footerRoom: Theme.footerRoom
  readonly property var battle: vm.Model
  readonly property bool isFirstHalf: battle.ModeType === "FirstHalf"
  readonly property bool isEnded: battle.ModeType === "Ended"

  // ---- The report

  Item {
    id: stage
    visible: vm.IsShown
    width: parent.width - board.width - Theme.gapXL
    height: parent.height
    Figure {
      objectName: "navigator"
      key: page.visible ? "SCS/n10001" : ""
      x: parent.width * 0.5
      y: parent.height + Theme.footerRoom + 2.3 * Theme.card
      scale: 0.95
    }
    ColumnPanel {
      id: report
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; bottomMargin: Theme.gapL }
      spacing: Theme.gapS
      Label {
        objectName: "phaseTitle"
        width: parent.width
        align: Label.Center
        text: page.isEnded ? "戦いは終わりました" : page.battle.PhaseTitle
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: page.isFirstHalf || page.isEnded ? Theme.ink : Theme.tones.danger.deep
      }
      Label {
        objectName: "nextPhaseTimeRemaining"
        visible: text !== ""
        width: parent.width
        align: Label.Center
        text: vm.NextPhaseTimeRemaining
        size: Theme.sizeLarge
        weight: Theme.bold
        color: Theme.inkBlue
      }
      Label {
        visible: page.isEnded
        width: parent.width
        align: Label.Center
        text: "サークルのみんな、お疲れさまでした！"
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
    }
  }

  // ---- The board

  Panel {
    id: board
    visible: vm.IsShown
    anchors.right: parent.right
    width: Math.min(1120, parent.width * 0.62)
    height: parent.height
    Touch { anchors.fill: parent }

    Row {
      id: title
      anchors { left: parent.left; top: parent.top; margins: Theme.gapXL }
      spacing: Theme.gapM
      Tag { anchors.verticalCenter: parent.verticalCenter; strong: true; tone: page.isEnded ? "warm" : "accent"; text: page.isEnded ? "結果発表" : "開催中" }
      Label { objectName: "period"; visible: !page.isEnded; text: "出撃は" + page.battle.Period; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }

    Row {
      id: places
      anchors { left: parent.left; right: parent.right; top: title.bottom; margins: Theme.gapXL; topMargin: Theme.gapL }
      height: Theme.card * 1.3
      spacing: Theme.gapL
      component Sheet: Box {
        id: sheet
        property string name
        property string tone: "primary"
        default property alias content: inside.data
        height: places.height
        radius: Theme.radiusM
        color: Theme.tones[tone].pale
        colorTo: Theme.paper
        border: Theme.lineWidth
        borderColor: Theme.line
        Label { x: Theme.gapL; y: Theme.gapM; text: sheet.name; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.tones[sheet.tone].deep }
        Item { id: inside; anchors { fill: parent; margins: Theme.gapL; topMargin: Theme.gapXXL } }
      }
      Sheet {
        name: page.battle.ProgressLabel
        tone: page.isFirstHalf ? "primary" : "accent"
        width: (places.width - places.spacing) * 0.54
        Label {
          objectName: "progress"
          anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; verticalCenterOffset: page.isFirstHalf ? -Theme.gapM : 0 }
          align: Label.Center
          text: page.battle.Progress
          size: Theme.sizeHeading
          weight: Theme.heavy
          color: page.isFirstHalf ? Theme.inkBlue : Theme.inkPink
        }
        ProgressBar {
          visible: page.isFirstHalf
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
          height: Theme.gapL
          amount: page.battle.ProgressAmount
        }
      }
      Sheet {
        name: page.isEnded ? "最終順位" : "現在の順位"
        tone: "warm"
        width: (places.width - places.spacing) * 0.46
        Label {
          objectName: "currentRanking"
          anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; verticalCenterOffset: page.isEnded ? 0 : -Theme.gapM }
          align: Label.Center
          text: page.battle.CurrentRanking
          size: Theme.sizeDisplay
          weight: Theme.heavy
          color: Theme.tones.warm.deep
        }
        Label {
          objectName: "previousRanking"
          visible: !page.isEnded
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
          align: Label.Center
          text: "前回  " + page.battle.PreviousRanking
          size: Theme.sizeSmall
          weight: Theme.bold
          color: Theme.inkSoft
        }
      }
    }

    LeaderNote {
      anchors { left: parent.left; right: parent.right; top: places.bottom; bottom: ways.top; margins: Theme.gapXL }
      Label {
        objectName: "leaderMessage"
        anchors.fill: parent
        wrap: true
        text: page.battle.LeaderMessage || "リーダーからメッセージはありません"
        size: Theme.sizeText
        color: page.battle.LeaderMessage ? Theme.ink : Theme.inkFaint
      }
    }

    Item {
      id: ways
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
      height: Theme.tile
      Row {
        spacing: Theme.gapM
        component Door: Tile { width: Theme.tile * 0.92 }
        Door { objectName: "rankingButton"; icon: "crown"; tone: "warm"; text: "ランキング"; onClicked: act("MoveToRanking") }
        Door {
          objectName: "missionButton"
          icon: "check"
          text: "ミッション"
          badge: page.battle.IsReceivableMissionReward ? "!" : ""
          onClicked: act("MoveToMission")
        }
        Door { objectName: "exchangeButton"; icon: "exchange"; tone: "good"; text: "交換所"; onClicked: act("MoveToExchange") }
      }
      Button {
        id: start
        objectName: "startButton"
        anchors { right: parent.right; bottom: parent.bottom }
        width: Math.min(420, parent.width - 3 * Theme.tile - Theme.gapXL)
        height: Theme.touchLarge
        size: Theme.sizeTitle
        tone: "accent"
        icon: "flag"
        text: page.isEnded ? "結果を見る" : "戦場へ"
        badge: page.battle.ReceivedThingExists ? "!" : ""
        onClicked: act("MoveToLocation")
      }
      Label {
        objectName: "todayRemainingCount"
        visible: text !== ""
        anchors { horizontalCenter: start.horizontalCenter; bottom: start.top; bottomMargin: Theme.gapM }
        text: page.battle.TodayRemainingCount
        size: Theme.sizeSmall
        weight: Theme.bold
      }
    }
  }
}
