import QtQuick
import Game
import "../kit"

// The player has set out: the picture of the way comes towards them, step by step, until they stand where it leads.
Item {
  id: walk
  property Picture picture         // of the chosen way, where it hangs
  property bool isUnderWay
  property rect start
  property real near: 0            // 1 fills the screen
  property real steps: 0

  anchors.fill: parent
  visible: opacity > 0
  opacity: 0
  NumberAnimation { id: arriving; target: walk; property: "opacity"; to: 0; duration: Theme.calm }
  onIsUnderWayChanged: {
    if (!isUnderWay) return arriving.start()
    arriving.stop()
    opacity = 1
    start = mapFromItem(picture, 0, 0, picture.width, picture.height)
    way.key = picture.key
    going.restart()
  }
  SequentialAnimation {
    id: going
    PropertyAction { target: walk; property: "steps"; value: 0 }
    NumberAnimation { target: walk; property: "near"; from: 0; to: 1; duration: 1.25 * Theme.slow; easing.type: Easing.InOutCubic }
    NumberAnimation { target: walk; property: "steps"; to: 10; duration: 4000 }
  }
  Picture {
    id: way
    x: walk.start.x * (1 - walk.near)
    y: walk.start.y * (1 - walk.near) + 12 * Math.abs(Math.sin(Math.PI * walk.steps))
    width: walk.start.width + (walk.width - walk.start.width) * walk.near
    height: walk.start.height + (walk.height - walk.start.height) * walk.near
    fillMode: Picture.Crop
    radius: Theme.radiusM * (1 - walk.near)
    scale: 1 + 0.04 * walk.near + 0.004 * walk.steps
  }
}
