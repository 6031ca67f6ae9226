import QtQuick
import Game
import "../icons"
import "../kit"

// A memory that can be had for a short time: its picture fills the wall, and a note beside it says what it costs.
Page {
  id: page
  readonly property var sale: vm.Sale
  readonly property var card: sale.Card
  readonly property bool hasSale: vm.Tabs.length > 0

  Picture {
    id: wall
    anchors.fill: parent
    key: page.sale.Background
    fillMode: Picture.Crop
    radius: Theme.radiusL
  }
  EmptyNote { anchors.fill: parent; visible: !page.hasSale; text: "いまは特集がありません" }
  Tabs {
    objectName: "memoryTabs"
    anchors { left: parent.left; top: parent.top; margins: Theme.gapL }
    visible: count > 1
    width: Math.min(count * 360, parent.width - note.width - 3 * Theme.gapL)
    rows: vm.Tabs
    current: vm.Current
    onPicked: index => act("SelectTab", index)
  }

  Panel {
    id: note
    visible: page.hasSale
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom; margins: Theme.gapL }
    width: 620
    Touch { anchors.fill: parent }
    IconCard {
      id: icon
      objectName: "memory"
      anchors { top: parent.top; horizontalCenter: parent.horizontalCenter; topMargin: Theme.gapXL }
      icon: page.sale.MemoryIcon
      onClicked: act("OpenMemoryDetailWindow")
    }
    Column {
      id: words
      anchors { top: icon.bottom; left: parent.left; right: parent.right; margins: Theme.gapXL; topMargin: Theme.gapL }
      spacing: Theme.gapM
      Label { objectName: "memoryNameText"; width: parent.width; align: Label.Center; text: page.sale.MemoryName; size: Theme.sizeTitle; weight: Theme.heavy }
      Label { width: parent.width; wrap: true; text: page.sale.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
    Column {
      anchors { bottom: parent.bottom; left: parent.left; right: parent.right; margins: Theme.gapXL }
      spacing: Theme.gapM
      Label { objectName: "nameText"; width: parent.width; text: page.card.Name; weight: Theme.bold; overflow: Label.Marquee }
      List {
        width: parent.width
        height: Theme.touch + Theme.gapXL
        across: true
        rows: page.card.Contents
        topic: page.card.Name
        emptyText: ""
        spacing: Theme.gapS
        delegate: ThingIcon { required property var modelData; width: Theme.touch; height: width; icon: modelData }
      }
      Row {
        spacing: Theme.gapM
        Tag { text: page.card.LimitText }
        Tag { objectName: "remainingTimeText"; visible: text !== ""; tone: "warm"; text: page.card.TimeText }
      }
      Item {
        width: parent.width
        height: Theme.touch
        PriceTag { anchors.verticalCenter: parent.verticalCenter; text: page.card.PriceText; picture: page.card.CurrencyPicture; size: Theme.sizeTitle }
        Button {
          objectName: "purchase"
          anchors.right: parent.right
          width: Theme.windowButton
          text: "購入"
          dimmed: page.card.IsOver
          onClicked: act("SelectProduct")
        }
      }
    }
  }
}
