import QtQuick
import Game
import "../icons"
import "../kit"
import "../shop"

// One offer: what one gets, how often it can still be had, and what it costs.
Card {
  id: cell
  property var offer
  signal asked()    // what this thing is
  implicitWidth: 500
  implicitHeight: 218

  IconCard {
    id: thing
    objectName: "icon"
    anchors { left: parent.left; verticalCenter: parent.verticalCenter; leftMargin: Theme.gapM }
    width: parent.height - 54
    height: width
    icon: cell.offer.Icon
    onClicked: cell.asked()
  }
  Item {
    anchors { left: thing.right; right: parent.right; top: parent.top; bottom: parent.bottom; margins: Theme.gapM }
    Label {
      id: name
      objectName: "nameText"
      width: parent.width
      height: Theme.sizeText * 1.4
      text: cell.offer.Name
      weight: Theme.bold
      overflow: Label.Marquee
    }
    Label {
      objectName: "stockText"
      anchors { top: name.bottom; topMargin: Theme.gapXS }
      text: cell.offer.StockText
      size: Theme.sizeNote
      color: Theme.inkSoft
    }
    PriceTag {
      objectName: "price"
      anchors { right: parent.right; bottom: parent.bottom }
      size: Theme.sizeTitle
      text: cell.offer.PriceText
      picture: cell.offer.CurrencyPicture
    }
  }

  // Both share a place, and take turns where there are two.
  Item {
    id: labels
    x: Theme.gapM
    y: -Theme.gapS
    readonly property bool takeTurns: cell.offer.DiscountText !== "" && cell.offer.ClosingText !== ""
    property real turn: 0    // 0 shows the discount, 1 the time that is left
    Lively on turn {
      shown: labels.takeTurns
      PauseAnimation { duration: 2000 }
      NumberAnimation { to: 1; duration: 200 }
      PauseAnimation { duration: 2000 }
      NumberAnimation { to: 0; duration: 200 }
    }
    Tag {
      objectName: "discountLabel"
      width: Math.min(implicitWidth, thing.width)    // the name stands beside it
      visible: text !== ""
      opacity: labels.takeTurns ? 1 - labels.turn : 1
      strong: true
      tone: "warm"
      text: cell.offer.DiscountText
    }
    Tag {
      objectName: "limitedLabel"
      visible: text !== ""
      opacity: labels.takeTurns ? labels.turn : 1
      strong: true
      tone: "accent"
      text: cell.offer.ClosingText
    }
  }

  Box {
    anchors.fill: parent
    visible: cell.offer.IsSoldOut
    radius: Theme.radiusM
    color: Theme.glass
    colorTo: Theme.glass
  }
  Tag {
    parent: cell    // and is not dimmed with all the rest
    anchors.centerIn: parent
    visible: cell.offer.IsSoldOut
    scale: 1.5
    rotation: -8
    strong: true
    tone: "danger"
    text: "売り切れ"
  }
}
