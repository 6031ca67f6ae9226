import QtQuick
import Game
import "../icons"
import "../kit"

// A pass: its poster with the price on the left, and on the right what it pays, step by step.
Item {
  id: page
  readonly property var pass: vm.Passes.Shown
  readonly property bool hasPass: vm.Passes.Tabs.length > 0

  EmptyNote { anchors.fill: parent; visible: !page.hasPass; text: "いま販売中のパスはありません" }
  Tabs {
    id: tabs
    objectName: "passTabs"
    visible: page.hasPass
    width: count * 320
    rows: vm.Passes.Tabs
    current: vm.Passes.Current
    onPicked: index => act("Passes.SelectTab", index)
  }

  Leaf { target: poster; current: vm.Passes.Current }
  Leaf { target: steps; current: vm.Passes.Current }
  Item {
    id: poster
    visible: page.hasPass
    anchors { left: parent.left; top: tabs.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    width: parent.width * 0.46
    Picture {
      anchors.fill: parent
      key: page.pass.Background
      fillMode: Picture.Crop
      radius: Theme.radiusL
    }
    Tag {
      anchors { left: parent.left; top: parent.top; margins: Theme.gapM }
      strong: true
      tone: page.pass.CanPurchase ? "warm" : "good"
      text: page.pass.StatusText
    }
    Box {
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
      height: words.height + 2 * Theme.gapL
      radius: Theme.radiusM
      color: Theme.glass
      colorTo: Theme.glass
      Column {
        id: words
        anchors { left: parent.left; right: parent.right; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapM
        Label { objectName: "nameText"; width: parent.width; text: page.pass.Name; size: Theme.sizeTitle; weight: Theme.heavy }
        Label { width: parent.width; wrap: true; text: page.pass.Description; size: Theme.sizeSmall }
        Item {
          width: parent.width
          height: Theme.touch
          PriceTag {
            anchors.verticalCenter: parent.verticalCenter
            text: page.pass.PriceText
            picture: page.pass.PriceIcon
          }
          Button {
            objectName: "purchasePass"
            anchors.right: parent.right
            width: Theme.windowButton
            text: page.pass.ButtonText
            dimmed: !page.pass.CanPurchase
            onClicked: act("Passes.SelectProduct")
          }
        }
      }
    }
  }

  Item {
    id: steps
    visible: page.hasPass
    anchors { left: poster.right; right: parent.right; top: poster.top; bottom: poster.bottom; leftMargin: Theme.gapXL }
    SectionTitle { id: title; width: parent.width; text: "このパスでもらえるもの" }
    List {
      id: stages
      objectName: "stages"
      anchors { fill: parent; topMargin: title.height + Theme.gapM }
      visible: page.pass.Stages.length > 0 || page.pass.Contents.length === 0
      rows: page.pass.Stages
      topic: vm.Passes.Current
      emptyText: "すべて受け取りました"
      delegate: Card {
        id: stage
        required property var row
        required property int index
        objectName: "stage"
        width: ListView.view.width
        height: Theme.touchLarge + Theme.gapM
        onClicked: act("Passes.SelectCell", index)
        IconCard {
          id: reward
          anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          width: Theme.touch
          height: width
          icon: stage.row.RewardIcon
          onClicked: act("Passes.OpenDetailWindow", index)
        }
        Column {
          anchors { left: reward.right; right: state.left; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          Label { objectName: "titleText"; width: parent.width; text: stage.row.Title; size: Theme.sizeNote; color: Theme.inkSoft }
          Label { objectName: "messageText"; width: parent.width; text: stage.row.Message; size: Theme.sizeSmall; weight: Theme.bold; overflow: Label.Marquee }
        }
        Item {
          id: state
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          width: Theme.touchLarge
          height: Theme.sizeTitle
          Icon { anchors.centerIn: parent; visible: !stage.row.IsCleared; name: "lock"; size: Theme.sizeTitle; color: Theme.inkFaint }
          Tag { anchors.centerIn: parent; visible: stage.row.IsCleared; strong: true; tone: "accent"; text: "受取" }
        }
      }
    }
    Row {
      anchors { top: title.bottom; topMargin: Theme.gapL }
      visible: !stages.visible
      spacing: Theme.gapL
      Repeater {
        model: page.pass.Contents
        ThingIcon { required property var modelData; icon: modelData }
      }
    }
  }
}
