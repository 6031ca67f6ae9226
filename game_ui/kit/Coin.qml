import QtQuick
import Game

// A sign on a round of its tone, above what it is about: `Coin { icon: "gift"; tone: "warm" }`
Box {
  id: coin
  property string icon
  property string tone: "primary"
  readonly property var look: Theme.tones[tone]
  implicitWidth: Theme.touchLarge
  implicitHeight: width
  radius: Theme.roundEnds
  color: look.top
  colorTo: look.bottom
  Icon { anchors.centerIn: parent; name: coin.icon; size: parent.height * 0.55; color: coin.look.text }
}
