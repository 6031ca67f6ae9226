import QtQuick
import Game
import "../kit"

// Where the letters have led: an open sky that takes the colours of the rarest student who has come so far.
Item {
  id: sky
  property bool isShown
  property int rarity: 1  // of the rarest card, as it looks now
  property color tone: Theme.rarity[rarity]?.bottom ?? Theme.skyTop
  anchors.fill: parent

  TriumphSky {}
  Repeater {
    model: [3, 5]
    Rectangle {
      required property int modelData
      anchors.fill: parent
      opacity: sky.rarity >= modelData ? 1 : 0
      visible: opacity > 0
      gradient: Gradient {
        GradientStop { position: 0; color: Theme.rarity[modelData].bottom }
        GradientStop { position: 0.75; color: Theme.rarity[modelData].top }
      }
      Behavior on opacity { NumberAnimation { duration: Theme.slow } }
    }
  }
  Beams { x: parent.width / 2; y: parent.height * 0.46; visible: sky.isShown }
  Clouds { y: parent.height * 0.8; side: 420; tone: Qt.tint(Theme.white, Qt.alpha(sky.tone, 0.2)) }
  Clouds { y: parent.height * 0.9; side: 300 }
}
