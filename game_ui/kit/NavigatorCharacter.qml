import QtQuick

// Somebody who leads the player through a feature. Her head is near the upper edge of this item, and what she says hangs
// below it. Code finds her as a `NavigatorCharacter`.
Item {
  id: place
  property string component: "NavigatorCharacter"
  property real nearness: 1.1
  Item {
    objectName: "spinePoint"
    x: place.width / 2
    y: 1350 * scale
    scale: place.nearness
    opacity: 0
  }
  SpeechBubble {
    objectName: "speechBubble"
    maximumWidth: 560
    size: Theme.sizeText
    tail: Bubble.Up
    tailAt: width / 2
    transform: Translate { y: Theme.gapM }  // clear of the chin
  }
}
