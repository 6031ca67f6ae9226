import QtQuick
import Game
import "../kit"

// Points at something, and bobs until it is touched. It turns around its tip, which stands at the item's place.
Item {
  id: arrow
  property bool upward: false
  property real distance: 30    // how far it bobs
  width: Theme.touchLarge
  height: width + distance
  Item {
    id: sign
    width: parent.width
    height: width
    rotation: arrow.upward ? 180 : 0
    readonly property real resting: arrow.upward ? 0 : arrow.distance
    readonly property real away: arrow.distance - resting
    SequentialAnimation on y {
      running: arrow.visible
      loops: Animation.Infinite
      NumberAnimation { from: sign.resting; to: sign.away; duration: 400; easing.type: Easing.OutQuad }
      NumberAnimation { from: sign.away; to: sign.resting; duration: 400; easing.type: Easing.InQuad }
    }
    Box {
      anchors.fill: parent
      radius: Theme.roundEnds
      color: Theme.tones.accent.top
      colorTo: Theme.tones.accent.bottom
      border: Theme.frame
      borderColor: Theme.paper
      lift: Theme.liftCard
      shadow: Theme.tones.accent.glow
    }
    Icon { anchors.centerIn: parent; name: "down"; size: parent.width * 0.6; color: Theme.inkOnColor }
  }
}
