import QtQuick
import Game
import "../kit"

// A chapter of the library as the cover of a book. A closed one says what opens it.
Card {
  id: card
  property var cell
  property real ratio: 0  // of the picture's height to its width, if it has one: its title stands below it then

  Box {
    x: Theme.gapS
    y: Theme.gapS
    width: parent.width - 2 * Theme.gapS
    height: parent.height - 2 * Theme.gapS
    radius: Theme.radiusM - Theme.gapXS
    color: Theme.tones.primary.pale
    Picture {
      width: parent.width
      height: card.ratio > 0 ? card.ratio * width : parent.height
      key: card.cell.Picture
      fillMode: Picture.Crop
      radius: parent.radius
      grey: card.cell.Viewable ? 0 : 1
      opacity: card.cell.Viewable ? 1 : 0.35  // words may stand on it
    }
    LockedCover { anchors.fill: parent; visible: !card.cell.Viewable; radius: parent.radius; text: card.cell.LockMessage }
    Box {
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapS }
      height: Theme.touchSmall
      radius: Theme.radiusS
      color: Theme.paper
      colorTo: Theme.paperTo
      Label {
        anchors { fill: parent; leftMargin: Theme.gapM; rightMargin: Theme.gapM }
        text: card.cell.Title
        size: Theme.sizeText
        weight: Theme.heavy
        color: Theme.ink
      }
      Label {
        anchors { fill: parent; leftMargin: Theme.gapM; rightMargin: Theme.gapM }
        align: Label.Right
        text: card.cell.SubTitle
        size: Theme.sizeNote
        weight: Theme.bold
        color: Theme.inkSoft
      }
    }
  }
  Tag {
    objectName: "unread"
    anchors { left: parent.left; top: parent.top; margins: Theme.gapM }
    visible: card.cell.HasUnreadBadge
    tone: "accent"
    strong: true
    text: "NEW"
  }
}
