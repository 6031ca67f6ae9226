import QtQuick
import Game
import "../tutorial_guide"
import "../icons"
import "../kit"

// A chapter as a map on the table: the way through it, who waits there, and what begins where the player stands.
Item {
  id: page
  anchors.fill: parent
  readonly property var quest: vm.Quest
  readonly property bool isStory: quest.QuestType === "Episode"
  readonly property bool isHard: quest.QuestType === "HardBattle"
  property real away: vm.ActivateUi ? 0 : 1  // all that can be touched comes in when a chapter has begun
  Behavior on away { NumberAnimation { duration: Theme.slow; easing.type: Theme.settle } }

  // ---- Who is in the story

  Item {
    id: cast
    anchors { top: parent.top; bottom: land.top; bottomMargin: -Theme.touchLarge; left: sheet.right; right: side.left }
    clip: true
    opacity: page.isStory && !page.quest.AllClear && vm.ActivateUi ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    readonly property var students: page.quest.Scenario.Figures
    Repeater {
      model: 5  // places, so that those who stand there can change
      Figure {
        required property int index
        objectName: "student"
        visible: index < cast.students.length
        key: visible ? cast.students.get(index) : ""
        trigger: "IdlingLoop"
        x: cast.width * (index + 0.5) / Math.max(1, cast.students.length)
        y: Theme.headerRoom + 1350 * scale
        scale: cast.students.length > 3 ? 0.62 : 0.74
      }
    }
  }

  // ---- The map

  QuestPath {
    id: land
    objectName: "path"
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; bottomMargin: -page.away * height }
    height: 480
    visible: page.away < 1
    way: vm.Map
    leader: vm.Leader
    opens: vm.IsStageOpening
    onPicked: index => act("OpenClearPlayerWindow", index)
  }

  // ---- What begins here

  Panel {
    id: sheet
    x: Theme.gapXXL - page.away * (width + Theme.gapXXL)
    y: Theme.headerRoom + Theme.gapL
    width: 600
    height: page.quest.AllClear ? told.height + 2 * Theme.gapXL : 476
    visible: page.away < 1
    Touch { anchors.fill: parent }
    Column {
      id: told
      anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapXL }
      spacing: Theme.gapS
      Row {
        spacing: Theme.gapM
        Tag {
          anchors.verticalCenter: parent.verticalCenter
          strong: true
          tone: page.isHard ? "danger" : "primary"
          text: vm.IsEvent ? "EVENT QUEST" : "MAIN QUEST"
        }
        Row {    // this way!
          visible: !page.quest.AllClear
          anchors.verticalCenter: parent.verticalCenter
          Repeater {
            model: 3
            Icon {
              required property int index
              name: "right"
              size: Theme.sizeSmall
              color: page.isHard ? Theme.redRyb : Theme.azure
              opacity: marks.lit === index ? 1 : 0.25
            }
          }
          Timer { id: marks; property int lit: 0; interval: 200; repeat: true; running: page.visible && !page.quest.AllClear; onTriggered: lit = (lit + 1) % 3 }
        }
      }
      Label {
        objectName: "chapterText"
        width: parent.width
        text: page.quest.ChapterName
        size: Theme.sizeText
        weight: Theme.bold
        color: Theme.inkSoft
      }
      Row {
        spacing: Theme.gapM
        visible: !page.quest.AllClear
        Label { id: place; objectName: "questText"; text: page.quest.LocationName; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.ink }
        Tag {
          visible: page.quest.Scenario.IsBranchScenario
          anchors.verticalCenter: parent.verticalCenter
          tone: "good"
          text: page.quest.Scenario.BranchTitleText
        }
      }
      Label {
        objectName: "scenarioText"
        visible: !page.quest.AllClear
        width: parent.width
        wrap: true
        text: page.isStory ? page.quest.Scenario.ScenarioTitleText : page.quest.QuestName
        size: Theme.sizeLarge
        weight: Theme.bold
        color: Theme.ink
      }
      Label {
        objectName: "comingSoonText"
        visible: page.quest.AllClear
        text: vm.IsEvent ? "CLEAR!" : "COMING SOON"
        size: Theme.sizeHeading
        weight: Theme.heavy
        color: vm.IsEvent ? Theme.tones.good.bottom : Theme.inkBlue
      }
    }
    Button {
      id: start
      objectName: "startButton"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
      height: Theme.touchLarge
      visible: !page.quest.AllClear
      size: Theme.sizeTitle
      tone: page.isHard ? "danger" : "accent"
      icon: page.quest.IsLock ? "lock" : page.isStory ? "book" : "flag"
      dimmed: page.quest.IsLock
      text: page.isStory ? "シナリオ再生" : "クエスト開始"
      onClicked: act("Begin")
      GuideArrow {    // from beside it, since the words about the place stand above
        objectName: "startArrow"
        visible: false
        anchors { horizontalCenter: parent.right; horizontalCenterOffset: height / 2 + Theme.gapL; verticalCenter: parent.verticalCenter }
        rotation: 90
      }
    }
  }

  // ---- Around it

  Column {
    id: side
    x: page.width - (1 - page.away) * (width + Theme.gapXXL)
    y: Theme.headerRoom + Theme.gapL
    width: 380
    visible: page.away < 1
    spacing: Theme.gapM
    Box {
      visible: vm.Period !== ""
      width: parent.width
      height: Theme.touchSmall
      radius: Theme.roundEnds
      color: Theme.glass
      Label { anchors.centerIn: parent; width: parent.width - Theme.gapL; align: Label.Center; text: vm.Period; size: Theme.sizeNote; weight: Theme.bold }
    }
    Touch {
      id: difficulty
      objectName: "changeDifficultyButton"
      width: parent.width
      height: Theme.touch
      sound: vm.Difficulty.LockMessage ? "" : "TabSwitch"
      onClicked: act("ChangeDifficulty")
      Box { anchors.fill: parent; radius: Theme.roundEnds; color: Theme.paper; lift: Theme.liftCard; shadow: Theme.shade }
      Box {
        x: Theme.gapXS + (vm.Difficulty.IsHard ? width : 0)
        y: Theme.gapXS
        width: parent.width / 2 - Theme.gapXS
        height: parent.height - 2 * Theme.gapXS
        radius: Theme.roundEnds
        color: Theme.tones[vm.Difficulty.IsHard ? "danger" : "primary"].top
        colorTo: Theme.tones[vm.Difficulty.IsHard ? "danger" : "primary"].bottom
        Behavior on x { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
      }
      component Side: Label {
        property bool on
        width: difficulty.width / 2
        height: difficulty.height
        align: Label.Center
        weight: Theme.bold
        color: on ? Theme.inkOnColor : Theme.inkSoft
      }
      Side { text: "ノーマル"; on: !vm.Difficulty.IsHard }
      Side { x: width; text: vm.Difficulty.LockMessage ? "" : "ハード"; on: vm.Difficulty.IsHard }
      Icon {
        visible: !!vm.Difficulty.LockMessage
        x: parent.width * 0.75 - width / 2
        anchors.verticalCenter: parent.verticalCenter
        name: "lock"
        size: Theme.sizeTitle
        color: vm.Difficulty.IsHard ? Theme.inkOnColor : Theme.inkFaint
      }
      Item {
        x: parent.width / 2
        width: parent.width / 2
        height: parent.height
        UnlockEffect { objectName: "unlock" }
      }
    }
    Panel {
      objectName: "nextReward"
      visible: !!vm.Reward
      width: parent.width
      height: Theme.touchLarge + Theme.gapL
      IconCard {
        id: reward
        objectName: "nextRewardIcon"
        x: Theme.gapM
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.touchLarge
        height: width
        icon: vm.Reward?.IconArgs
        onClicked: act("OpenNextReward")
      }
      Label {
        anchors { left: reward.right; right: parent.right; margins: Theme.gapM; verticalCenter: parent.verticalCenter }
        wrap: true
        align: Label.Left
        text: vm.Reward?.Condition ?? ""
        size: Theme.sizeSmall
        weight: Theme.bold
      }
    }
    Button {
      objectName: "clearRewardButton"
      width: parent.width
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "gift"
      text: "クリア報酬"
      onClicked: act("OpenMainQuestRewardWindow")
    }
    Button {
      objectName: "rankingButton"
      visible: vm.HasRanking
      width: parent.width
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "trophy"
      text: "ランキング"
      onClicked: act("MoveToMainQuestRanking")
    }
  }

  // ---- A new chapter

  Touch { objectName: "uiBlock"; anchors.fill: parent; visible: vm.IsBlocked }
  Item {
    id: overview
    objectName: "overview"
    anchors.fill: parent
    opacity: 0
    visible: !!vm.Chapter
    Picture { anchors.fill: parent; key: vm.Chapter?.Picture ?? ""; fillMode: Picture.Crop }
    Box { anchors.fill: parent; color: Theme.transparent; colorTo: Theme.dark; opacity: 0.75 }
    Touch { objectName: "playPerformanceButton"; isWayBack: true; anchors.fill: parent; onClicked: act("GoOn") }
    Column {
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.touchLarge }
      width: Math.min(1400, parent.width - 2 * Theme.gapXXL)
      spacing: Theme.gapL
      Label {
        objectName: "chapterTitle"
        width: parent.width
        align: Label.Center
        text: vm.Chapter ? vm.Chapter.ChapterName + "「" + vm.Chapter.SubTitle + "」" : ""
        size: Theme.sizeDisplay
        weight: Theme.heavy
        color: Theme.white
        outline: Theme.dark
        outlineWidth: 0.1
      }
      Label {
        width: parent.width
        wrap: true
        align: Label.Center
        text: vm.Chapter?.OverviewText ?? ""
        size: Theme.sizeLarge
        weight: Theme.bold
        color: Theme.white
      }
      Label {
        id: prompt
        anchors.horizontalCenter: parent.horizontalCenter
        text: "タップして進む"
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.white
        Lively on opacity {
          shown: overview.visible
          NumberAnimation { to: 0.3; duration: 900; easing.type: Easing.InOutSine }
          NumberAnimation { to: 1; duration: 900; easing.type: Easing.InOutSine }
        }
      }
    }
  }
  Curtain { objectName: "curtain" }
}
