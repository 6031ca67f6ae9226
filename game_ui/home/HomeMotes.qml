import QtQuick
import Game
import "../kit"

// Dust that dances in the light, or fireflies at night. The nearer they are, the larger and fainter.
Item {
  id: motes
  property int count: 14
  property real grain: Theme.gapS - 2
  property color color: Theme.white
  property real glow: 0.9
  readonly property real moment: visible ? Drift.time : 0

  Repeater {
    model: motes.count
    Box {
      id: mote
      required property int index
      // Spread evenly but without a pattern.
      readonly property real part: index * 0.618034 % 1
      readonly property real seconds: 9 + 7 * (index * 0.414214 % 1)
      readonly property real pause: seconds * part / 2
      readonly property real way: Math.max(0, (motes.moment % (seconds + pause) - pause) / seconds)
      x: motes.width * part + motes.grain * 6 * Math.sin(way * 2 * Math.PI + index)
      y: motes.height * (0.95 - 0.8 * (index * 0.754878 % 1)) - motes.height * 0.18 * way
      width: motes.grain * (0.6 + part)
      height: width
      radius: Theme.roundEnds
      color: motes.color
      opacity: motes.glow * Math.sin(way * Math.PI)
    }
  }
}
