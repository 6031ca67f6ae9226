import QtQuick
import Game
import "../kit"

// A new part of the story is told for a while. What the player does in the game's other places helps it on.
Item {
  id: hub
  anchors.fill: parent

  Page {
    footerRoom: Theme.footerRoom
    visible: opacity > 0
    opacity: vm.IsOpen ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }

    EventPoster { id: poster; width: 620; height: parent.height }
    EventClosed {
      anchors { fill: ways }
      visible: vm.Face.IsQuestClose
    }
    Item {
      id: ways
      anchors { left: poster.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }

      Item {
        anchors.fill: parent
        visible: !vm.Face.IsQuestClose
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
            colorTo: Theme.tones.accent.top
            shine: 0.25
          }
          Icon {
            anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
            name: "book"
            size: parent.height * 0.6
            color: Theme.inkOnColor
            opacity: 0.35
            rotation: -8
          }
          Column {
            x: Theme.gapXXL
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width * 0.6
            spacing: Theme.gapS
            Label { width: parent.width; text: "ストーリー"; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.inkOnColor }
            Label { objectName: "storyProgress"; width: parent.width; text: vm.Story.ProgressText; weight: Theme.bold; color: Theme.inkOnColor }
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
      }
    }
  }
  FilmSkip {}

  // One of the game's places, and how much has been done there for the event.
  component Feature: Card {
    id: feature
    property int place
    readonly property var row: vm.Features.count > place ? vm.Features.get(place) : null
    readonly property var look: Theme.tones[row?.IsLock ? "off" : ["good", "warm", "accent"][place]]
    width: (others.width - 2 * Theme.gapL) / 3
    height: others.height
    onClicked: act("MoveToFeature", place)
    Box {
      id: coin
      anchors.horizontalCenter: parent.horizontalCenter
      y: Theme.gapL
      width: parent.height * 0.4
      height: width
      radius: Theme.roundEnds
      color: feature.look.top
      colorTo: feature.look.bottom
      shine: 0.45
      Icon {
        anchors.centerIn: parent
        name: feature.row?.IsLock ? "lock" : feature.row?.Icon ?? ""
        size: coin.width * 0.55
        color: feature.look.text
      }
    }
    Column {
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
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
