import QtQuick
import Game
import "../kit"

// Blinks where something is to be drawn across.
Item {
  id: drag
  Box {
    anchors.centerIn: parent
    width: Math.max(parent.width, Theme.card)
    height: Theme.touch
    radius: Theme.roundEnds
    across: true
    color: Theme.tones.quiet.top
    colorTo: Theme.tones.accent.bottom
    Icon {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter; rightMargin: Theme.gapM }
      name: "hand"
      size: parent.height * 0.7
      color: Theme.inkOnColor
    }
    SequentialAnimation on opacity {
      running: drag.visible
      loops: Animation.Infinite
      NumberAnimation { from: 0; to: 1; duration: 500; easing.type: Easing.InOutSine }
      NumberAnimation { from: 1; to: 0; duration: 500; easing.type: Easing.InOutSine }
    }
  }
}
