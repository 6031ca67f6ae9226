import QtQuick
import Game
import "../kit"

// The rarest students shimmer like a holographic card: colours of the rainbow, and a light that passes now and then.
Item {
  id: hologram
  property real radius
  clip: true
  Box {
    anchors.fill: parent
    radius: hologram.radius
    opacity: 0.14
    across: true
    color: Theme.brightSkyBlue
    colorTo: Theme.brightPink
  }
  Box {
    id: light
    width: parent.width * 0.4
    height: parent.height * 1.6
    y: -parent.height * 0.3
    rotation: 24
    opacity: 0.6
    across: true
    color: Theme.transparent
    colorTo: Theme.paper
    x: -width * 2
    Lively on x {
      NumberAnimation { from: -light.width * 2; to: hologram.width + light.width; duration: 1400; easing.type: Easing.InOutQuad }
      PauseAnimation { duration: 2600 }
    }
  }
}
