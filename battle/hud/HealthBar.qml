import QtQuick
import Game
import "../../game_ui/kit"

// Hit points as a bar. What a blow has taken stays for a moment as a light trail, so that its size can be seen.
Box {
  id: bar
  property real part: 0
  property bool shielded: false
  readonly property var look: Theme.tones[shielded ? "primary" : part > 0.5 ? "good" : part > 0.3 ? "warm" : "danger"]
  radius: Theme.roundEnds
  color: Theme.phoneTo
  colorTo: Theme.phone
  border: 2
  borderColor: Theme.phoneTo

  component Filled: Box {
    property real amount
    x: 2
    y: 2
    width: amount > 0 ? Math.max(height, (bar.width - 4) * Math.min(1, amount)) : 0
    height: bar.height - 4
    radius: Theme.roundEnds
  }
  Filled {
    amount: bar.part
    color: Theme.paper
    Behavior on amount {
      SequentialAnimation {
        PauseAnimation { duration: Theme.calm }
        NumberAnimation { duration: Theme.slow; easing.type: Theme.settle }
      }
    }
  }
  Filled {
    amount: bar.part
    color: bar.look.top
    colorTo: bar.look.bottom
    shine: 0.5
    Behavior on amount { NumberAnimation { duration: 100 } }
  }
}
