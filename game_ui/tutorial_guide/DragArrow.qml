import QtQuick
import Game
import "../kit"

// Blinks where something is to be drawn across, or up where the place is higher than wide.
Item {
  id: drag
  readonly property bool rises: height > width
  Box {
    anchors.centerIn: parent
    width: Math.max(parent.width, parent.height, Theme.card)
    height: Theme.touch
    rotation: drag.rises ? -90 : 0
    radius: Theme.roundEnds
    across: true
    color: Theme.tones.quiet.top
    colorTo: Theme.tones.accent.bottom
    Icon {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter; rightMargin: Theme.gapM }
      name: "hand"
      rotation: -parent.rotation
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
