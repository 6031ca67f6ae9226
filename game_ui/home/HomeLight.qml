import QtQuick
import Game
import "../kit"

// The light of the hour: it falls in from the upper left, and moves as slowly as clouds do.
Item {
  id: light
  property real hour: 12
  property bool hasBeams: true
  readonly property string time: hour < 5 || hour >= 19 ? "night" : hour < 9 ? "morning" : hour < 16 ? "day" : "evening"
  readonly property var look: Theme.light[time]
  readonly property color room: look.room
  readonly property real moment: visible ? Drift.time : 0
  clip: true

  Box {
    anchors.fill: parent
    color: light.look.sky
    colorTo: light.look.floor
    Behavior on color { enabled: light.visible; ColorAnimation { duration: 4 * Theme.slow } }
    Behavior on colorTo { enabled: light.visible; ColorAnimation { duration: 4 * Theme.slow } }
  }
  Repeater {
    model: light.hasBeams ? [[0.02, 0.10], [0.17, 0.05], [0.30, 0.14], [0.52, 0.07]] : []
    Box {
      id: beam
      required property int index
      required property var modelData
      x: light.width * modelData[0]
      y: -light.height * 0.3
      width: light.width * modelData[1]
      height: light.height * 1.5
      rotation: 28
      color: light.look.beam
      colorTo: Qt.alpha(light.look.beam, 0)
      opacity: 0.675 - 0.325 * Math.cos(2 * Math.PI * light.moment / (11 + 2.2 * index))
    }
  }
}
