import QtQuick
import "../kit"

// Points at something with its tip, and bobs until it is touched.
Item {
  id: arrow
  property bool upward: false
  property real distance: 30    // how far it bobs
  width: Theme.touchLarge
  height: width + distance
  Canvas {
    id: sign
    width: parent.width
    height: width
    rotation: arrow.upward ? 180 : 0
    readonly property real resting: arrow.upward ? 0 : arrow.distance
    readonly property real away: arrow.distance - resting
    Lively on y {
      shown: arrow.visible
      NumberAnimation { from: sign.resting; to: sign.away; duration: 400; easing.type: Easing.OutQuad }
      NumberAnimation { from: sign.away; to: sign.resting; duration: 400; easing.type: Easing.InQuad }
    }

    // From its tip up one side and down the other, as parts of its width.
    readonly property var outline: [[0.5, 0.9], [0.86, 0.5], [0.66, 0.5], [0.62, 0.1], [0.38, 0.1], [0.34, 0.5], [0.14, 0.5]]
    onPaint: {
      const paint = getContext("2d")
      paint.reset()
      paint.lineJoin = "round"
      paint.beginPath()
      for (const [x, y] of outline) paint.lineTo(x * width, y * width)
      paint.closePath()
      for (const [color, edge] of [[Theme.tones.accent.edge, 5], [Theme.paper, 4], [Theme.tones.accent.bottom, 1.5]]) {
        paint.strokeStyle = color
        paint.lineWidth = edge * Theme.frame * width / Theme.touchLarge
        paint.stroke()
      }
      const light = paint.createLinearGradient(0, 0, 0, width)
      light.addColorStop(0, Theme.tones.accent.top)
      light.addColorStop(1, Theme.tones.accent.bottom)
      paint.fillStyle = light
      paint.fill()
    }
  }
}
