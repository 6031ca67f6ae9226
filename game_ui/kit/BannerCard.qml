import QtQuick
import Game

// A wide picture that leads to something for a limited time. Its name stands on it while there is no picture.
Card {
  id: card
  property string picture
  property string text
  property string remaining
  height: width / 3  // as its pictures are

  Label {
    anchors.centerIn: parent
    width: parent.width - 2 * Theme.gapXL
    visible: !banner.ready
    align: Label.Center
    text: card.text
    size: Theme.sizeTitle
    weight: Theme.heavy
  }
  Picture { id: banner; anchors.fill: parent; key: card.picture; fillMode: Picture.Crop; radius: Theme.radiusM }
  Tag {
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
    visible: card.remaining !== ""
    strong: true
    tone: "warm"
    text: card.remaining
  }
}
