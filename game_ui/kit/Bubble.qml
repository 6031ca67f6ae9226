import QtQuick
import Game

// What somebody says, or a hint that belongs to a place. The tail points down, up, or is not there.
Box {
  id: bubble
  enum Tail { None, Down, Up }
  property string text
  property int tail: Bubble.Down
  property real maximumWidth: 456
  property real tailAt: width / 2
  property real size: Theme.sizeSmall + 2
  property color ink: Theme.ink
  property alias length: words.length
  implicitWidth: words.width + 2 * Theme.gapL
  implicitHeight: words.height + 2 * Theme.gapM
  radius: Theme.radiusL
  color: Theme.paper
  border: Theme.lineWidth
  borderColor: Theme.inkFaint
  lift: Theme.liftCard
  shadow: Theme.shade
  component Tip: Box {
    visible: bubble.tail !== Bubble.None
    x: bubble.tailAt - width / 2
    y: (bubble.tail === Bubble.Up ? 0 : bubble.height) - height / 2
    width: bubble.size
    height: width
    radius: Theme.gapXS
    rotation: 45
    color: bubble.color
  }
  Tip { z: -1; width: bubble.size + 2 * bubble.border; border: bubble.border; borderColor: bubble.borderColor }
  Tip {}  // opens the bubble's line towards the tip
  Label {
    id: words
    anchors.centerIn: parent
    width: Math.min(implicitWidth, bubble.maximumWidth)
    wrap: true
    text: bubble.text
    size: bubble.size
    color: bubble.ink
  }
}
