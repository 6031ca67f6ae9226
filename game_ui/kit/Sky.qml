import QtQuick
import Game

// The daylight behind every page that brings no picture of its own: beams of sun through a classroom's window.
Box {
  id: sky
  anchors.fill: parent
  color: Theme.skyTop
  colorTo: Theme.skyBottom
  clip: true

  Repeater {
    model: [[0.08, 0.10], [0.24, 0.04], [0.52, 0.16], [0.78, 0.06], [0.90, 0.03]]
    Box {
      x: sky.width * modelData[0]
      y: -sky.height * 0.4
      width: sky.width * modelData[1]
      height: sky.height * 1.8
      rotation: 24
      color: Theme.sunbeam
      colorTo: Qt.alpha(Theme.sunbeam, 0)
    }
  }
}
