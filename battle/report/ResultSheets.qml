import QtQuick
import Game
import "../../game_ui/icons"
import "../../game_ui/kit"

// How the battle ended: the word first, then sheet by sheet what it has brought, or what helps next time, and last the
// ways on. The student who led it stands on the left.
Item {
  id: ending
  property var result
  readonly property bool isDefeat: result.Banner === "defeat"
  readonly property int sheetsTop: Theme.headerRoom + Theme.gapXXL  // missions that the battle has finished are told above
  readonly property var words: ({ victory: ["VICTORY", "勝利"], defeat: ["DEFEAT", "敗北"], finish: ["FINISH", "終了"] })[result.Banner]

  Touch { anchors.fill: parent }  // the battle behind takes no touches any more

  // A light that grows over the field. When it covers all, the field goes.
  Rectangle {
    id: light
    anchors.centerIn: parent
    width: 0
    height: width
    radius: width / 2
    color: ending.isDefeat ? Theme.sunset.top : Theme.paper
    SequentialAnimation {
      running: true
      NumberAnimation { target: light; property: "width"; from: 0; to: Math.hypot(ending.width, ending.height) * 1.05; duration: ending.result.CoverTime; easing.type: Easing.InQuad }
      NumberAnimation { target: light; property: "opacity"; to: 0; duration: 380 }
    }
  }

  // The stage shows who has won. Who has lost bows, and is ready to try again.
  Figure {
    id: loser
    property bool isReady: false
    x: ending.width * 0.25
    y: ending.height / 2 + 970
    scale: 0.85
    key: ending.result.Loser
    trigger: isReady ? "Gesture_Insist" : "DefeatedIn"
    opacity: ending.result.IsCovered ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    Timer { running: ending.result.IsCovered; interval: 3000; onTriggered: loser.isReady = true }
  }
  Bubble {
    anchors { horizontalCenter: loser.left; bottom: parent.verticalCenter; bottomMargin: Theme.card - Theme.gapM }
    text: "つぎは負けない！"
    tail: Bubble.Down
    opacity: loser.isReady && loser.key ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  }

  Item {
    id: title
    x: 60
    y: 56
    width: 620
    height: 210
    Label {
      id: word
      width: parent.width
      height: 130
      text: ending.words[0]
      size: 1.75 * Theme.sizeDisplay
      lineHeight: 1
      letterSpacing: 0.04
      weight: Theme.heavy
      color: ending.isDefeat ? Theme.sunset.pale : Theme.paper
      outline: ending.isDefeat ? Theme.sunset.deep : Theme.azure
      outlineWidth: 0.1
    }
    Label {
      y: 132
      width: parent.width
      height: 60
      text: ending.words[1] + (ending.result.QuestName === "---" ? "" : "　<size=28>" + ending.result.QuestName + "</size>")
      size: Theme.sizeHeading
      lineHeight: 1
      weight: Theme.heavy
      color: Theme.paper
      outline: ending.isDefeat ? Theme.sunset.deep : Theme.tones.primary.deep
      outlineWidth: 0.12
    }
    ParallelAnimation {
      running: true
      SequentialAnimation {
        PropertyAction { target: title; property: "opacity"; value: 0 }
        PauseAnimation { duration: ending.result.CoverTime * 0.85 }
        ParallelAnimation {
          NumberAnimation { target: title; property: "opacity"; to: 1; duration: 160 }
          NumberAnimation { target: title; property: "scale"; from: ending.isDefeat ? 1.1 : 1.8; to: 1; duration: 420; easing.type: ending.isDefeat ? Easing.OutCubic : Easing.OutBack }
        }
      }
    }
  }

  component Sheet: Panel {
    id: sheet
    property string name
    default property alias content: body.data
    width: parent.width
    height: 200
    Label { x: 26; y: 12; height: 40; text: sheet.name; size: Theme.sizeText; weight: Theme.heavy; color: Theme.inkSoft }
    Item { id: body; anchors { fill: parent; topMargin: Theme.gapXXL; leftMargin: Theme.gapL; rightMargin: Theme.gapL; bottomMargin: Theme.gapM } }
    transform: Translate { id: shift }
    ParallelAnimation {
      running: true
      NumberAnimation { target: sheet; property: "opacity"; from: 0; to: 1; duration: Theme.brisk }
      NumberAnimation { target: shift; property: "x"; from: 120; to: 0; duration: Theme.calm; easing.type: Theme.settle }
    }
  }
  component Progress: Sheet {
    id: progress
    property var value
    property string unit
    height: 152
    Label { text: "<size=26>" + progress.unit + "</size>" + (progress.value?.Level ?? ""); size: Theme.sizeHeading; lineHeight: 1; height: 50; weight: Theme.heavy; color: Theme.tones.primary.deep }
    Label {
      anchors.right: parent.right
      anchors.rightMargin: progress.value?.Reward ? 92 : 0
      height: 50
      text: progress.value?.MaxPoint ? "<color=#0096FF>" + progress.value.Point + "</color>/<size=24>" + progress.value.MaxPoint + "</size>" : "MAX"
      size: Theme.sizeLarge
      weight: Theme.heavy
    }
    ProgressBar {
      y: 56
      width: parent.width
      property real reached: 0
      amount: reached
      Component.onCompleted: reached = Qt.binding(() => progress.value?.MaxPoint ? progress.value.Point / progress.value.MaxPoint : 1)
    }
  }

  // What an exercise is about, also for those who lose it.
  component DamageSheet: Loader {
    active: !!ending.result.Damage
    visible: active
    sourceComponent: Sheet {
      name: "与えたダメージ"
      height: 190
      Label { objectName: "damage"; text: ending.result.Damage.Damage; size: Theme.sizeDisplay; lineHeight: 1; height: 76; weight: Theme.heavy; color: Theme.inkOrange }
      Tag { anchors.right: parent.right; y: -40; visible: ending.result.Damage.IsRecord; strong: true; tone: "accent"; text: "NEW RECORD!" }
      Label { anchors { right: parent.right; bottom: parent.bottom } height: 40; text: "ランキング　<size=34>" + ending.result.Damage.Rank + "</size>"; size: Theme.sizeSmall; lineHeight: 1; weight: Theme.bold; color: Theme.inkSoft }
      Label { anchors.bottom: parent.bottom; height: 40; visible: ending.result.Damage.HasPercentage; text: "達成率　<size=34>" + ending.result.Damage.Percentage + "</size>"; size: Theme.sizeSmall; lineHeight: 1; weight: Theme.bold; color: Theme.inkSoft }
    }
  }

  component RewardSheet: Loader {
    id: spoils
    property int side: 140
    active: ending.result.Rewards.count > 0
    visible: active
    sourceComponent: Sheet {
      name: "獲得報酬"
      height: spoils.side + 86
      List {
        objectName: "rewards"
        anchors { fill: parent; topMargin: Theme.gapS; leftMargin: -10; rightMargin: -10 }
        across: true
        rows: ending.result.Rewards
        spacing: Theme.gapM
        delegate: IconCard {
          id: reward
          required property var row
          required property int index
          width: spoils.side
          height: spoils.side
          icon: row.Icon
          onClicked: act("Result.OpenReward", index)
          Landing { target: reward; turn: index }
        }
      }
    }
  }

  Loader {
    anchors { right: parent.right; rightMargin: Theme.touchSmall; top: parent.top; topMargin: ending.sheetsTop }
    width: Math.min(900, ending.width * 0.56)
    active: ending.result.IsCovered && !ending.isDefeat
    sourceComponent: Column {
      width: parent.width
      spacing: Theme.gapM

      DamageSheet { width: parent.width }
      Row {
        width: parent.width
        spacing: Theme.gapM
        visible: !!(ending.result.Mining || ending.result.Rank)
        Loader {
          width: (parent.width - 18) / 2
          active: !!ending.result.Mining
          sourceComponent: Progress {
            name: "採掘レベル"
            unit: "Lv."
            value: ending.result.Mining
            IconCard {
              objectName: "miningReward"
              anchors { right: parent.right; top: parent.top; topMargin: -40 }
              width: 84
              height: 84
              visible: !!ending.result.Mining.Reward
              icon: ending.result.Mining.Reward
              onClicked: act("Result.OpenMiningReward")
            }
          }
        }
        Loader {
          width: (parent.width - 18) / 2
          active: !!ending.result.Rank
          sourceComponent: Progress { name: "指揮官ランク"; unit: "Rank "; value: ending.result.Rank }
        }
      }
      Loader {
        width: parent.width
        active: ending.result.Mvps.count > 0
        visible: active
        sourceComponent: Sheet {
          name: "MVP"
          height: 264
          Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gapXXL
            Repeater {
              model: ending.result.Mvps
              Item {
                id: best
                required property var row
                required property int index
                width: 200
                height: 194
                Landing { target: best; turn: 2 * index }
                ThingIcon { anchors.horizontalCenter: parent.horizontalCenter; width: 156; height: 156; icon: row.Icon }
                Box {
                  anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                  width: 196
                  height: 44
                  radius: Theme.roundEnds
                  color: Theme.tones.warm.top
                  colorTo: Theme.tones.warm.bottom
                  border: 3
                  borderColor: Theme.paper
                  lift: Theme.liftLow
                  shadow: Theme.shade
                  Row {
                    anchors.centerIn: parent
                    spacing: Theme.gapS
                    Icon { anchors.verticalCenter: parent.verticalCenter; name: row.Sign; size: Theme.sizeSmall; color: Theme.tones.warm.text }
                    Label { anchors.verticalCenter: parent.verticalCenter; text: row.Title; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.tones.warm.text }
                  }
                }
              }
            }
          }
        }
      }
      RewardSheet { width: parent.width }
    }
  }

  Column {
    objectName: "tips"
    anchors { right: parent.right; rightMargin: Theme.touchSmall; top: parent.top; topMargin: ending.sheetsTop }
    width: 1010
    spacing: Theme.gapM
    visible: ending.isDefeat
    Row {
      width: parent.width
      spacing: Theme.gapM
      visible: !!ending.result.Damage
      DamageSheet {
        width: earned.active ? 0.56 * parent.width : parent.width
        Behavior on width { NumberAnimation { duration: Theme.calm } }
      }
      RewardSheet { id: earned; side: 104; width: 0.44 * parent.width - Theme.gapM }
    }
    Repeater {
      model: ending.result.Tips
      Sheet {
        id: tip
        required property var row
        required property int index
        height: 168
        Item {
          anchors { fill: parent; topMargin: -38; bottomMargin: 0 }
          Box {
            id: bulb
            anchors.verticalCenter: parent.verticalCenter
            width: 72
            height: 72
            radius: Theme.roundEnds
            color: Theme.tones.warm.pale
            Icon { anchors.centerIn: parent; name: "lightbulb"; size: Theme.sizeTitle; color: Theme.tones.warm.bottom }
          }
          Label {
            anchors { left: bulb.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
            width: parent.width - 94 - (go.visible ? go.width + 24 : 0)
            wrap: true
            text: tip.row.Title
            size: Theme.sizeText
            weight: Theme.bold
          }
          Button {
            id: go
            objectName: "tip"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            width: 270
            visible: text
            tone: "plain"
            text: tip.row.ButtonLabel
            icon: "right"
            onClicked: act("Result.FollowTip", tip.index)
          }
        }
      }
    }
  }

  Row {
    id: ways
    anchors { right: parent.right; bottom: parent.bottom; rightMargin: Theme.touchSmall; bottomMargin: Theme.gapXL }
    spacing: Theme.gapM
    visible: !!ending.result.Navigation
    enabled: vm.IsInteractable
    component Way: Button { height: Theme.touchLarge; width: 250; tone: "plain" }
    Way { objectName: "ReportButton"; icon: "chart"; text: "レポート"; onClicked: act("Result.OpenBattleReport") }
    Way { objectName: "HomeButton"; visible: ending.result.Navigation?.Home ?? false; icon: "home"; text: "ホームへ"; onClicked: act("Result.MoveToHome") }
    Way { visible: ending.result.Navigation?.HomeLock ?? false; icon: "lock"; text: "ホームへ"; interactable: false }
    Way { objectName: "ReplayButton"; visible: ending.result.Navigation?.Replay ?? false; tone: "primary"; icon: "refresh"; text: "編成に戻る"; onClicked: act("Result.MoveBack") }
    Way { objectName: "NextButton"; visible: ending.result.Navigation?.Next ?? false; tone: "primary"; text: "次へ"; icon: "right"; onClicked: act("Result.MoveBack") }
  }
}
