import QtQuick
import Game
import "../icons"
import "../kit"

// The room of the circle: its flag and the leader's note, the students whom the player lends standing in it, and the
// ways to what members do together.
Item {
  id: room
  property var own
  readonly property var circle: own.Circle
  readonly property var battle: own.Battle

  // ---- The circle

  Panel {
    id: board
    objectName: "guideViewHole"
    width: Math.min(640, parent.width * 0.37)
    height: parent.height
    Touch { anchors.fill: parent }

    Touch {
      id: flag
      objectName: "circleIcon"
      x: Theme.gapL
      y: Theme.gapL
      width: Theme.card
      height: width
      interactable: room.own.IsLeader
      onClicked: act("Own.ChooseEmblem")
      ThingIcon { anchors.fill: parent; icon: room.circle.Icon }
      IconButton {
        objectName: "iconEditButton"
        visible: room.own.IsLeader
        anchors { right: parent.right; bottom: parent.bottom }
        width: Theme.touchSmall * 0.85
        icon: "edit"
        onClicked: act("Own.ChooseEmblem")
      }
    }
    Column {
      anchors { left: flag.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapL; verticalCenter: flag.verticalCenter }
      spacing: Theme.gapS
      WrittenText {
        objectName: "name"
        width: parent.width
        height: Theme.touch
        draft: "CircleName/" + room.circle.CircleCode
        text: room.circle.CircleName
        typed: room.circle.TypedName
        editable: room.own.IsLeader
        limit: 12
        size: Theme.sizeLarge
        weight: Theme.heavy
        onWritten: text => act("Own.EditName", text)
      }
      Row {
        spacing: Theme.gapM
        Tag { strong: true; text: "ランク" + room.circle.Rank }
        Label {
          anchors.verticalCenter: parent.verticalCenter
          text: "メンバー " + room.circle.MemberCount + "/" + room.circle.MemberMaxCount
          size: Theme.sizeSmall
          weight: Theme.bold
          color: Theme.inkSoft
        }
      }
    }
    Column {
      id: progress
      anchors { left: parent.left; right: parent.right; top: flag.bottom; margins: Theme.gapL; topMargin: Theme.gapM }
      spacing: Theme.gapS
      Item {
        width: parent.width
        height: Theme.sizeSmall * 1.4
        Label { text: "ランクポイント"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
        Label {
          objectName: "rankPointText"
          anchors.right: parent.right
          text: room.own.RequiredPoint ? "<color=#0096ff>" + room.own.RankPoint + "</color>/" + room.own.RequiredPoint : "MAX"
          size: Theme.sizeSmall
          weight: Theme.bold
        }
      }
      ProgressBar { width: parent.width; amount: Math.min(1, room.own.RankRatio) }
    }

    LeaderNote {
      anchors { left: parent.left; right: parent.right; top: progress.bottom; bottom: ways.top; margins: Theme.gapL }
      WrittenText {
        objectName: "message"
        anchors.fill: parent
        draft: "CircleMessage/" + room.circle.CircleCode
        text: room.own.CircleMessage || "リーダーからメッセージはありません"
        typed: room.own.TypedMessage
        editable: room.own.IsLeader
        limit: 60
        lines: 3
        color: room.own.CircleMessage ? Theme.ink : Theme.inkFaint
        onWritten: text => act("Own.EditMessage", text)
      }
    }
    Flow {
      id: ways
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      spacing: Theme.gapM
      component Way: Button { width: (ways.width - Theme.gapM) / 2; height: Theme.touch - Theme.gapS; size: Theme.sizeSmall; tone: "plain" }
      Way { objectName: "guideInfoButtonHole"; icon: "info"; text: "サークル情報"; onClicked: act("Own.OpenInformation") }
      Way { objectName: "memberListButton"; icon: "users"; text: "メンバー"; onClicked: act("Own.MoveToMembers") }
      Way { objectName: "managementButton"; icon: room.own.IsLeader ? "settings" : "leave"; text: room.own.IsLeader ? "サークル管理" : "脱退"; onClicked: act("Own.MoveToManagement") }
      Way {
        objectName: "invitationButton"
        icon: "mail"
        text: "勧誘"
        dimmed: !room.own.Invited
        onClicked: act("Own.OpenInvitations")
      }
    }
  }

  // ---- The students whom the player lends

  Item {
    id: stage
    objectName: "guideSupportInfoHole"
    anchors { left: board.right; right: side.left; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
    height: parent.height
    readonly property real place: width / 3
    readonly property real size: Math.min(0.5, place / 500, (height - Theme.touchSmall - Theme.touchLarge) / 1400)  // she speaks below the button
    readonly property bool isFree: [0, 1, 2].every(place => place >= desk.count || desk.itemAt(place)?.modelData.Name)

    Repeater {
      model: 3  // places, so that those who stand there can change
      Figure {
        required property int index
        objectName: "helper"
        key: room.visible && index < desk.count ? desk.itemAt(index)?.modelData.Figure ?? "" : ""
        trigger: "IdlingLoop"
        x: stage.place * (index + 0.5)
        y: stage.height - Theme.gapL
        scale: stage.size
      }
    }
    Figure {    // until somebody does, Lumo stands there
      x: stage.width / 2
      y: stage.height - Theme.gapL
      scale: stage.size
      key: room.visible && stage.isFree ? "SCS/n10001" : ""
    }
    Panel {    // the desk behind which they stand
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
      height: help.height + Theme.card + Theme.gapXL
    }
    Bubble {
      visible: stage.isFree
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 1400 * stage.size }
      text: "仲間を手伝う生徒を選びましょう"
    }
    Button {
      objectName: "guideSupportInfoButtonHole"
      anchors.horizontalCenter: parent.horizontalCenter
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "question"
      text: "サポート生徒"
      onClicked: act("Own.OpenSupportInformation")
    }
    Row {
      objectName: "guideSupporterButtonHole"
      anchors { bottom: help.top; bottomMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
      Repeater {
        id: desk
        model: room.own.Supports
        SupportPlace {
          width: stage.place
          height: Math.min(Theme.card, stage.place) - Theme.gapL
          isNamedAbove: true
          onPicked: act("Own.ChooseSupport", index)
        }
      }
    }
    Button {
      id: help
      objectName: "helpPointsButton"
      anchors { bottom: parent.bottom; bottomMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
      width: Math.min(parent.width - 2 * Theme.gapL, Theme.toastLeast)
      icon: "gift"
      text: "サークルポイント受取"
      dimmed: room.own.HelpPointsToReceive < 1
      badge: room.own.HelpPointsToReceive > 0 ? "!" : ""
      onClicked: act("Own.ReceiveHelpPoints")
    }
  }

  // ---- What members do together

  Item {
    id: side
    anchors.right: parent.right
    width: Math.min(440, parent.width * 0.26)
    height: parent.height

    Card {
      objectName: "guideBattleHole"
      width: parent.width
      height: doors.y - Theme.gapL
      badge: room.battle?.IsReceivableReward ? "!" : ""
      onClicked: act("Own.MoveToBattle")
      Box {
        id: title
        width: parent.width
        height: Theme.touch
        radius: Theme.radiusM
        round: Box.Top
        color: Theme.tones.accent.top
        colorTo: Theme.tones.accent.bottom
        Label {
          anchors { fill: parent; margins: Theme.gapM }
          align: Label.Center
          text: "サークル対抗制圧戦"
          size: Theme.sizeText
          weight: Theme.heavy
          color: Theme.inkOnColor
        }
      }
      Column {
        visible: !!room.battle
        anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; verticalCenterOffset: title.height / 2; margins: Theme.gapM }
        spacing: Theme.gapM
        Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "flag"; size: Theme.sizeDisplay; color: Theme.tones.accent.top }
        component Line: Label { width: parent.width; align: Label.Center; weight: Theme.bold }
        Line { text: room.battle ? "結果発表は" + room.battle.Period : ""; size: Theme.sizeNote; color: Theme.inkSoft }
        Line { objectName: "battleProgress"; text: room.battle?.ProgressLabel ?? ""; size: Theme.sizeSmall; color: Theme.tones.accent.deep }
        Line { text: room.battle?.Progress ?? ""; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.tones.accent.deep }
        Line { text: "現在の順位  " + (room.battle?.CurrentRanking ?? ""); size: Theme.sizeText }
      }
      MessageText { visible: !room.battle; anchors { fill: parent; topMargin: title.height } icon: "flag"; text: "開催期間外です" }
    }
    Row {
      id: doors
      anchors.bottom: parent.bottom
      spacing: Theme.gapM
      component Door: Tile { width: (side.width - 2 * Theme.gapM) / 3; height: Math.min(Theme.tile, width * 1.2) }
      Door {
        objectName: "guideMissionButtonHole"
        icon: "check"
        text: "ミッション"
        badge: room.own.CanReceiveMissionRewards ? "!" : ""
        onClicked: act("Own.MoveToMission")
      }
      Door { objectName: "guideExchangeHole"; icon: "exchange"; tone: "good"; text: "交換所"; onClicked: act("Own.MoveToExchange") }
      Door { objectName: "rankingButton"; icon: "crown"; tone: "warm"; text: "ランキング"; onClicked: act("Own.MoveToRanking") }
    }
  }
}
