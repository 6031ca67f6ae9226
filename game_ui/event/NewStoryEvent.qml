import QtQuick
import Game
import "../kit"

// A new part of the story is told for a while. What the player does in the game's other places helps it on.
EventHub {
  Card {
    id: story
    objectName: "guideStoryQuestButtonHole"
    width: parent.width
    height: (parent.height - Theme.gapL) * 0.52
    badge: vm.Story.HasBadge ? "!" : ""
    onClicked: act("MoveToStory")
    Box {
      anchors { fill: parent; margins: Theme.gapS }
      radius: Theme.radiusS
      across: true
      color: Theme.tones.primary.bottom
      colorTo: Theme.tones.primary.top
    }
    Item {
      id: scene
      anchors { fill: parent; margins: Theme.gapS }
      clip: true
      Box {
        x: parent.width - 1.04 * width
        y: Theme.gapL
        width: parent.width * 0.52
        height: width
        radius: Theme.roundEnds
        color: Qt.alpha(Theme.paper, 0.22)
        colorTo: Qt.alpha(Theme.paper, 0)
      }
      Repeater {
        model: 2  // places, so that those who stand there can change
        Figure {
          required property int index
          objectName: "student"
          visible: index < vm.Story.Figures.length
          key: visible ? vm.Story.Figures.get(index) : ""
          trigger: "IdlingLoop"
          scale: 0.6
          x: scene.width * (vm.Story.Figures.length < 2 ? 0.78 : 0.67 + 0.21 * index)
          y: Theme.gapL + 1350 * scale
        }
      }
    }
    Column {
      x: Theme.gapXXL
      anchors.verticalCenter: parent.verticalCenter
      width: parent.width * 0.48
      spacing: Theme.gapM
      Row {
        spacing: Theme.gapM
        Label { text: "ストーリー"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.inkOnColor }
        Tag { anchors.verticalCenter: parent.verticalCenter; visible: text !== ""; text: vm.Story.ChapterText }
      }
      Label {
        objectName: "nextStory"
        width: parent.width
        wrap: true
        text: vm.Story.TitleText
        size: Theme.sizeHeading
        weight: Theme.heavy
        color: Theme.inkOnColor
      }
      Label {
        objectName: "storyLock"
        visible: vm.Story.LockText !== ""
        width: parent.width
        wrap: true
        text: vm.Story.LockText
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.inkOnColor
      }
      Row {
        width: parent.width
        spacing: Theme.gapM
        ProgressBar {
          anchors.verticalCenter: parent.verticalCenter
          width: parent.width - reached.width - Theme.gapM
          amount: vm.Story.Progress
          tone: "accent"
        }
        Label { id: reached; objectName: "storyProgress"; text: vm.Story.ProgressText; size: Theme.sizeLarge; weight: Theme.bold; color: Theme.inkOnColor }
      }
    }
    ClearStamp { anchors { right: parent.right; top: parent.top; margins: Theme.gapL } visible: vm.Story.ShowClearMark }
  }
  Row {
    id: others
    anchors { top: story.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
    width: parent.width
    spacing: Theme.gapL
    Feature { objectName: "guideMazeButtonHole"; place: 0 }
    Feature { objectName: "guideSchoolTacticButtonHole"; place: 1 }
    Feature { objectName: "guideCircleBattleButtonHole"; place: 2 }
  }

  // One of the game's places, and how much has been done there for the event.
  component Feature: Card {
    id: feature
    property int place
    readonly property var row: vm.Features.count > place ? vm.Features.get(place) : null
    readonly property var look: Theme.tones[row?.IsLock ? "off" : ["good", "warm", "accent"][place]]
    width: (others.width - 2 * Theme.gapL) / 3
    height: others.height
    onClicked: act("MoveToFeature", place)
    Column {
      anchors.centerIn: parent
      width: parent.width - 2 * Theme.gapM
      spacing: Theme.gapS
      Box {
        anchors.horizontalCenter: parent.horizontalCenter
        width: others.height * 0.42
        height: width
        radius: Theme.roundEnds
        color: feature.look.top
        colorTo: feature.look.bottom
        shine: 0.45
        Icon {
          anchors.centerIn: parent
          name: feature.row?.IsLock ? "lock" : feature.row?.Icon ?? ""
          size: parent.width * 0.55
          color: feature.look.text
        }
      }
      Label {
        width: parent.width
        align: Label.Center
        text: feature.row?.Name ?? ""
        weight: Theme.heavy
        color: feature.row?.IsLock ? Theme.inkFaint : Theme.ink
      }
      Label {
        objectName: "progressText"
        width: parent.width
        align: Label.Center
        text: feature.row?.ProgressText ?? ""
        size: Theme.sizeSmall
        weight: Theme.bold
        color: feature.look.deep
      }
    }
  }
}
