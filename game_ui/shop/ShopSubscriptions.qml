import QtQuick
import Game
import "../kit"

// The subscriptions side by side, and below them what subscribers collect.
Item {
  id: page
  Row {
    id: panels
    anchors { left: parent.left; right: parent.right; top: parent.top; bottom: exchange.top; bottomMargin: Theme.gapL }
    spacing: Theme.gapXL
    Repeater {
      id: offers
      model: vm.Subscriptions.Panels
      Card {
        id: offer
        required property var modelData
        required property int index
        objectName: "subscription"
        width: (panels.width - panels.spacing) / 2
        height: panels.height
        onClicked: act("Subscriptions.SelectProduct", index)
        Picture {
          id: picture
          anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapS }
          height: parent.height * 0.36
          key: offer.modelData.Picture
          fillMode: Picture.Crop
          radius: Theme.radiusS
        }
        Tag {
          anchors { left: picture.left; top: picture.top; margins: Theme.gapM }
          visible: offer.modelData.IsActive
          strong: true
          tone: "good"
          text: "利用中　" + offer.modelData.RemainingText
        }
        Column {
          anchors { left: parent.left; right: parent.right; top: picture.bottom; margins: Theme.gapL; topMargin: Theme.gapM }
          spacing: Theme.gapS
          Label { width: parent.width; text: offer.modelData.Name; size: Theme.sizeTitle; weight: Theme.heavy }
          Repeater {
            model: offer.modelData.Benefits
            Row {
              required property string modelData
              spacing: Theme.gapS
              Icon { anchors.verticalCenter: parent.verticalCenter; name: "check"; size: Theme.sizeText; color: Theme.tones.good.bottom }
              Label { width: offer.width - 2 * Theme.gapL - Theme.sizeText - Theme.gapS; text: modelData; size: Theme.sizeSmall }
            }
          }
        }
        Row {
          anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapL }
          height: Theme.touchSmall
          spacing: Theme.gapM
          PriceTag { anchors.verticalCenter: parent.verticalCenter; text: offer.modelData.PriceText; picture: offer.modelData.PriceIcon }
          Label { anchors.verticalCenter: parent.verticalCenter; text: "/ " + offer.modelData.DaysText; size: Theme.sizeSmall; color: Theme.inkSoft }
        }
        Button {
          objectName: "subscribe"
          anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
          height: Theme.touchSmall
          size: Theme.sizeSmall
          text: offer.modelData.IsActive ? "購入済" : "くわしく見る"
          dimmed: offer.modelData.IsActive
          onClicked: act("Subscriptions.SelectProduct", offer.index)
        }
      }
    }
  }

  Box {
    id: exchange
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    visible: vm.Subscriptions.StockText !== ""
    height: Theme.touchLarge
    radius: Theme.radiusM
    color: Theme.desk
    colorTo: Theme.desk
    Touch {
      id: item
      objectName: "exchangeItem"
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: Theme.touch
      height: width
      onClicked: act("Subscriptions.OpenItemDetailWindow")
      Picture { anchors.fill: parent; key: vm.Subscriptions.ItemPicture }
    }
    Label {
      objectName: "stockText"
      anchors { left: item.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      text: "所持数　" + vm.Subscriptions.StockText
      weight: Theme.bold
    }
    Button {
      objectName: "toExchange"
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "exchange"
      text: "パスポート交換所へ"
      onClicked: act("Subscriptions.MoveToExchange")
    }
  }
}
