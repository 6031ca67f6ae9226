import QtQuick
import Game

// Light that turns slowly behind whatever is celebrated: `Beams { anchors.centerIn: medal }`.
Item {
  id: beams
  property color light: Theme.sunbeam
  property int turn: 90000
  RotationAnimation on rotation {
    running: beams.visible
    paused: running && !Player.isHere
    loops: Animation.Infinite
    from: 0
    to: 360
    duration: beams.turn
  }
  Repeater {
    model: 12
    Box {
      required property int index
      x: -width / 2
      y: -height
      width: index % 2 ? Theme.card : Theme.tile / 2
      height: Theme.stageHeight
      color: Qt.alpha(beams.light, 0)
      colorTo: beams.light
      transformOrigin: Item.Bottom
      rotation: 30 * index
    }
  }
}
