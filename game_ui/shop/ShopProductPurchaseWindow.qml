import QtQuick
import Game
import "../icons"
import "../kit"

// Everything about a product before it is bought, and what is left of the currency afterwards.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: title.y + title.height + icons.needs + note.height + price.height + 3 * Theme.gapS
  okDimmed: !vm.Model.IsEnough
  onPressed: button => act("Press", button)

  Picture {
    id: thumbnail
    width: parent.width * 0.4
    height: width / 2.4
    key: vm.Model.Picture
    fillMode: Picture.Crop
    radius: Theme.radiusM
  }
  Column {
    id: words
    anchors { left: thumbnail.right; right: parent.right; leftMargin: Theme.gapL }
    spacing: Theme.gapS
    Label { objectName: "nameText"; width: parent.width; text: vm.Model.Name; size: Theme.sizeTitle; weight: Theme.heavy }
    Row {
      spacing: Theme.gapM
      Tag { objectName: "purchaseLimitText"; text: vm.Model.LimitText }
      Tag { objectName: "remainingTimeText"; visible: text !== ""; tone: "warm"; text: vm.RemainingTimeText }
    }
    Scroll {
      width: parent.width
      height: thumbnail.height - y
      Label { objectName: "descriptionText"; width: parent.width; wrap: true; text: vm.Model.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }

  SectionTitle { id: title; anchors { top: thumbnail.bottom; topMargin: Theme.gapM } text: "もらえるもの" }
  IconGrid {
    id: icons
    anchors { left: parent.left; right: parent.right; top: title.bottom; bottom: note.top; topMargin: Theme.gapS; bottomMargin: Theme.gapS }
    centers: true
    rows: vm.Model.Contents
    emptyText: "パスの特典がつきます"
    onPicked: index => act("OpenDetailWindow", index)
  }
  Label {
    id: note
    objectName: "note"
    anchors { left: parent.left; right: parent.right; bottom: price.top; bottomMargin: text ? Theme.gapS : 0 }
    height: text ? implicitHeight : 0
    align: Label.Center
    text: vm.Model.Note
    size: Theme.sizeNote
    color: Theme.inkRed
  }
  Item {
    id: price
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    height: Theme.touch
    PriceTag {
      objectName: "price"
      x: cards.count ? 0 : (parent.width - width) / 2
      anchors.verticalCenter: parent.verticalCenter
      text: vm.Model.PriceText
      picture: vm.Model.CurrencyPicture
      size: Theme.sizeTitle
    }
    Repeater {
      id: cards
      model: vm.Model.Currency
      CurrencyCard {
        required property var modelData
        objectName: "currency"
        anchors.right: parent.right
        width: parent.width * 0.62
        card: modelData
      }
    }
  }
}
