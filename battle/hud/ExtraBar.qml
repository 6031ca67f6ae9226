import QtQuick
import Game
import "../../game_ui/kit"

// How far the extra skill is charged. Full, it runs with light.
Box {
  id: bar
  property real part: 0
  property bool glowing: false
  radius: Theme.roundEnds
  color: Theme.phoneTo
  colorTo: Theme.phone
  clip: glowing

  Box {
    x: 2
    y: 2
    width: bar.part > 0 ? Math.max(height, (bar.width - 4) * Math.min(1, bar.part)) : 0
    height: bar.height - 4
    radius: Theme.roundEnds
    color: bar.glowing ? Theme.gold.pale : Theme.gold.top
    colorTo: bar.glowing ? Theme.gold.bottom : Theme.gold.bottom
    shine: 0.6
    Behavior on width { NumberAnimation { duration: 100 } }
  }
  Box {
    id: gleam
    visible: bar.glowing
    y: 2
    width: bar.width * 0.25
    height: bar.height - 4
    radius: Theme.roundEnds
    across: true
    color: Theme.transparent
    colorTo: Theme.glass
    NumberAnimation on x {
      running: gleam.visible
      loops: Animation.Infinite
      from: -gleam.width
      to: bar.width
      duration: 2 * Theme.slow
    }
  }
}
