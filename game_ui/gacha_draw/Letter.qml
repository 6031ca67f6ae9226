import QtQuick
import Game
import "../kit"

// An envelope with a seal. How rare the student is who wrote it shows in the seal's colour.
Item {
  id: letter
  property int rarity: 1
  readonly property var look: Theme.rarity[rarity] ?? Theme.rarity[1]
  width: 196
  height: 128

  Box {
    anchors.centerIn: parent
    width: parent.width + 70
    height: parent.height + 70
    radius: Theme.roundEnds
    color: letter.look.glow
    visible: letter.rarity > 1
    opacity: 0.5
    SequentialAnimation on scale {
      running: letter.visible && letter.rarity > 1
      loops: Animation.Infinite
      NumberAnimation { from: 0.9; to: 1.08; duration: 700; easing.type: Easing.InOutSine }
      NumberAnimation { from: 1.08; to: 0.9; duration: 700; easing.type: Easing.InOutSine }
    }
  }
  Box {
    anchors.fill: parent
    radius: Theme.radiusS
    color: Theme.paper
    colorTo: letter.look.top
    border: Theme.frame
    borderColor: letter.look.bottom
    lift: Theme.liftCard
    shadow: Theme.shade
  }
  Item {
    anchors { fill: parent; margins: Theme.frame }
    clip: true
    Box {    // the flap
      anchors.horizontalCenter: parent.horizontalCenter
      y: -height * 0.62
      width: parent.width * 0.82
      height: width
      rotation: 45
      scale: 0.86
      radius: Theme.radiusS
      color: letter.look.top
      colorTo: Theme.paper
      border: Theme.lineWidth
      borderColor: letter.look.bottom
    }
  }
  Box {
    anchors { centerIn: parent; verticalCenterOffset: Theme.gapS }
    width: 50
    height: width
    radius: Theme.roundEnds
    color: letter.look.bottom
    colorTo: letter.look.deep
    border: Theme.frame
    borderColor: Theme.paper
    Icon {
      anchors.centerIn: parent
      name: letter.rarity === 5 ? "star" : letter.rarity === 3 ? "sparkle" : "leaf"
      size: Theme.sizeSmall
      color: Theme.inkOnColor
    }
  }
}
