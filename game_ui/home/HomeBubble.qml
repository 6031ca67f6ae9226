import QtQuick
import Game
import "../kit"

// What a student says. It stands below, left or right of the point that it belongs to, and stays on the screen.
Item {
  id: bubble
  property bool shown: false
  property string text
  property alias length: words.length
  property point mouth
  property string side: "below"
  /// The canvas counts upwards.
  function pointTo(x, y, toSide) { mouth = Qt.point(x, parent.height - y); side = toSide }

  readonly property real room: parent.width - Theme.headerSide - 2 * Theme.gapL - width
  x: Math.max(Theme.gapL, Math.min(room, side === "below" ? mouth.x - width / 2 : side === "left" ? mouth.x - width - Theme.gapL : mouth.x + Theme.gapL))
  y: side === "below" ? mouth.y + Theme.gapXL : mouth.y - height / 2
  width: words.width + 2 * Theme.gapXL
  height: words.height + 2 * Theme.gapL
  opacity: shown ? 1 : 0
  visible: opacity > 0
  scale: shown ? 1 : 0.9
  transformOrigin: side === "below" ? Item.Top : side === "left" ? Item.Right : Item.Left
  Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  Behavior on scale { NumberAnimation { duration: Theme.calm; easing.type: Theme.spring } }

  Box {
    anchors.fill: parent
    radius: Theme.radiusL
    color: Theme.paper
    colorTo: Theme.paperTo
    lift: Theme.liftCard
    shadow: Theme.shade
  }
  Box {
    x: (bubble.side === "below" ? bubble.mouth.x - bubble.x : bubble.side === "left" ? bubble.width : 0) - width / 2
    y: (bubble.side === "below" ? 0 : bubble.height / 2) - height / 2
    width: Theme.gapXL
    height: width
    rotation: 45
    radius: Theme.gapXS
    color: Theme.paper
  }
  Label {
    id: words
    anchors.centerIn: parent
    width: Math.min(implicitWidth, 640)
    wrap: true
    align: Label.Center
    text: bubble.text
    size: Theme.sizeLarge
    weight: Theme.bold
    color: Theme.ink
  }
}
