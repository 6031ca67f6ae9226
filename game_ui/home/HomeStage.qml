import QtQuick
import Game
import "../kit"

// A room at home with its light, the students who stand there, and what they say.
Item {
  id: stage
  property string component: "HomeStage"
  property bool isLit: false  // pictures bring their own light
  readonly property var light: [light.room.r, light.room.g, light.room.b]
  property real lean: 0       // to where the player looks, from -1 to 1
  property real hour: 12
  // 1 while a sheet covers the right half of the screen: the students then share the left one.
  property real aside: 0
  readonly property real free: -Theme.headerSide / 2    // the middle of what lies beside the ways to everything else
  readonly property alias range: room
  Behavior on aside { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }

  Item {
    anchors.fill: parent
    opacity: parent.isLit ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }
    HomeLight { id: light; anchors.fill: parent; hour: stage.hour }
    HomeMotes { anchors.fill: parent; color: light.look.mote }
  }
  // Where a picture hangs that would fill the screen, while a sheet covers the half of it.
  Item {
    objectName: "photo"
    property bool isTaken: false
    x: Theme.gapXXL
    y: Theme.headerRoom + Theme.gapXXL
    width: stage.width / 2 - Theme.gapXXL - Theme.gapL
    height: width * stage.height / stage.width
    opacity: isTaken ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    Box { anchors { fill: parent; margins: -Theme.lineWidth } border: Theme.gapS + Theme.lineWidth; borderColor: Theme.paper }
  }
  Item {
    id: students
    objectName: "spineContainer"
    anchors.fill: parent
    opacity: 0
    transform: Translate { x: -Theme.gapM * stage.lean }
    Repeater {
      model: 2
      Item {
        objectName: "spinePoint"
        property real position: 50  // percent of the room's width
        property bool isTaken: false
        opacity: isTaken ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }
        Behavior on x { enabled: students.opacity === 1; NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
        x: room.x + room.width * Math.max(0, Math.min(100, position)) / 100
        // Her head stands below the header, however high the screen is.
        y: stage.height * 0.1 + 1350 * scale
        scale: 1.15 + 0.6 * (stage.height / Theme.stageHeight - 1)
        width: 0
        height: 0
      }
    }
    Item {
      id: room
      objectName: "spinePositionRange"
      readonly property real side: Theme.headerSide + Theme.categoryWidth - Theme.touch
      anchors {
        fill: parent
        leftMargin: Theme.categoryWidth - stage.aside * Theme.touchLarge
        rightMargin: side + stage.aside * (stage.width / 2 + Theme.touchLarge - side)
      }
    }
  }
  HomeLight { anchors.fill: parent; visible: stage.isLit; hour: light.hour; hasBeams: false; opacity: 0.5 }  // also on them
  HomeMotes {
    anchors.fill: parent
    transform: Translate { x: -Theme.gapXXL * stage.lean }
    visible: stage.isLit
    count: 7
    grain: Theme.gapL
    glow: 0.3
    color: light.look.mote
  }
  SpeechBubble {
    id: speech
    objectName: "speechBubble"
    maximumWidth: 560
    size: Theme.sizeText
    tail: direction !== SpeechBubble.Anywhere && isAbove ? Bubble.Down : Bubble.Up
    tailAt: direction === SpeechBubble.Anywhere ? width / 2 : isLeft ? width - Theme.gapXXL : Theme.gapXXL
    // Below her hands, which speak as well.
    transform: Translate { y: speech.direction === SpeechBubble.Anywhere ? stage.height * 0.2 : 0 }
  }
}
