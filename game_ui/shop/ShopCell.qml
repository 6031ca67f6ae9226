import QtQuick
import Game
import "../icons"
import "../kit"

// One product: what one gets, what it costs, how often and until when. With room to spare it says more, and larger.
Card {
  id: cell
  property var product
  readonly property bool isGone: product.IsSoldOut || product.IsOver
  readonly property bool isLarge: height > 1.5 * implicitHeight
  implicitWidth: 484
  implicitHeight: 306
  badge: !product.IsBadgeActive ? "" : product.IsFree ? "!" : "•"

  Picture {
    id: thumbnail
    x: Theme.gapS
    y: Theme.gapS
    width: parent.width - 2 * Theme.gapS
    height: cell.isLarge ? width / 3 : 136
    key: cell.product.Picture
    fillMode: Picture.Crop
    radius: Theme.radiusS
  }
  Box {
    anchors { left: thumbnail.left; bottom: thumbnail.bottom; margins: Theme.gapS }
    visible: cell.product.TimeText !== ""
    width: time.width + 2 * Theme.gapM
    height: Theme.sizeNote * 1.7
    radius: Theme.roundEnds
    color: Theme.glass
    colorTo: Theme.glass
    Row {
      id: time
      anchors.centerIn: parent
      spacing: Theme.gapXS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "clock"; size: Theme.sizeNote; color: Theme.tones.warm.deep }
      Label {
        objectName: "remainingTimeText"
        text: cell.product.TimeText
        size: Theme.sizeNote
        weight: Theme.bold
        color: Theme.tones.warm.deep
      }
    }
  }
  Label {
    id: name
    objectName: "nameText"
    anchors { left: thumbnail.left; right: thumbnail.right; top: thumbnail.bottom; leftMargin: Theme.gapS; topMargin: Theme.gapS }
    height: Theme.sizeText * 1.4
    text: cell.product.Name
    size: Theme.sizeText
    weight: Theme.bold
    overflow: Label.Marquee
  }
  Label {
    id: description
    anchors { left: name.left; right: name.right; top: name.bottom }
    height: visible ? Theme.sizeSmall * 3.2 : 0
    visible: cell.isLarge
    wrap: true
    verticalAlign: Label.Top
    text: cell.product.Description
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
  Row {
    id: things
    anchors { left: name.left; top: description.bottom; topMargin: cell.isLarge ? Theme.gapM : Theme.gapXS }
    spacing: Theme.gapXS
    readonly property real side: cell.isLarge ? 108 : 60
    readonly property int most: cell.isLarge ? 4 : Math.min(4, Math.floor((price.x - x - Theme.sizeTitle) / (side + spacing)))
    Repeater {
      model: cell.product.Contents
      ThingIcon {
        required property int index
        required property var modelData
        visible: index < things.most
        width: things.side
        height: width
        icon: modelData
      }
    }
    Label {
      anchors.verticalCenter: parent.verticalCenter
      visible: cell.product.Contents.length > things.most
      text: "+" + (cell.product.Contents.length - things.most)
      size: Theme.sizeNote
      weight: Theme.bold
      color: Theme.inkSoft
    }
  }
  PriceTag {
    id: price
    anchors { right: thumbnail.right; rightMargin: Theme.gapXS }
    y: cell.isLarge ? cell.height - height - Theme.gapM : things.y + (things.height - height) / 2
    text: cell.product.PriceText
    picture: cell.product.CurrencyPicture
  }
  Label {
    objectName: "purchaseLimitText"
    anchors { left: name.left; bottom: parent.bottom; bottomMargin: cell.isLarge ? Theme.gapL : Theme.gapS }
    text: cell.product.LimitText
    size: Theme.sizeNote
    color: Theme.inkSoft
  }

  Box {
    anchors.fill: parent
    visible: cell.isGone
    radius: Theme.radiusM
    color: Theme.glass
    colorTo: Theme.glass
    Tag {
      anchors.centerIn: parent
      scale: 1.5
      rotation: -8
      strong: true
      tone: "danger"
      text: cell.product.IsSoldOut ? "売り切れ" : "販売期間終了"
    }
  }
}
