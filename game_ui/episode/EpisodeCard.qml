import QtQuick
import Game
import "../kit"

// A story that belongs to a student or a memory: her picture, its name, and what is still in the way.
Card {
  id: card
  property var cell
  property bool marks: false  // a touch marks it as a favourite
  property string shape: "300x188"
  readonly property bool isClose: cell.HasCharacter && !cell.Viewable  // only the affection is missing

  Illustration {
    id: picture
    x: Theme.gapS
    y: Theme.gapS
    width: parent.width - 2 * Theme.gapS
    height: Math.round(width * sides[1] / sides[0])
    shape: card.shape
    radius: Theme.radiusM - Theme.gapXS
    key: card.cell.Picture
    grey: card.cell.Viewable ? 0 : 1
  }
  LockedCover {
    anchors.fill: picture
    visible: !card.cell.Viewable
    radius: picture.radius
    text: card.isClose ? "親愛度 Lv" + card.cell.UnlockConditionAffectionLevel + " で解放" : card.cell.LockMessage
    ProgressBar {
      visible: card.isClose
      width: parent.width
      glides: false
      tone: "accent"
      amount: card.cell.AffectionPart
      text: card.cell.AffectionLevel + " / " + card.cell.UnlockConditionAffectionLevel
    }
  }
  Tag {
    anchors { left: picture.left; top: picture.top; margins: Theme.gapS }
    visible: card.cell.HasUnreadBadge
    tone: "accent"
    strong: true
    text: "NEW"
  }
  Icon {
    anchors { right: picture.right; bottom: picture.bottom; margins: Theme.gapS }
    visible: card.cell.HasMemory
    name: "image"
    size: Theme.sizeLarge
    color: Theme.paper
  }
  Box {
    objectName: "favorite"
    anchors { right: picture.right; top: picture.top; margins: Theme.gapS }
    visible: card.cell.Viewable && (card.cell.IsFavorite || card.marks)
    width: Theme.sizeHeading
    height: width
    radius: Theme.roundEnds
    color: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
    Icon {
      anchors.centerIn: parent
      name: "star"
      size: Theme.sizeText
      color: card.cell.IsFavorite ? Theme.gold.bottom : Theme.line
    }
  }
  Column {
    anchors { top: picture.bottom; left: parent.left; right: parent.right }
    anchors { topMargin: Theme.gapS; leftMargin: Theme.gapM; rightMargin: Theme.gapM }
    Label { visible: text !== ""; width: parent.width; text: card.cell.SubTitle; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkBlue; overflow: Label.Marquee }
    Label { width: parent.width; text: card.cell.Title; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink; overflow: Label.Marquee }
  }
  selected: marks && cell.Viewable && cell.IsFavorite
}
