import QtQuick
import Game
import "../icons"
import "../kit"

// Offers for a few hours: one page for each, either a single bag or a relay of them from hand to hand.
FreeWindow {
  id: modal
  readonly property var offer: vm.Model
  sheet: bag

  // Two students stand beside a relay.
  component Guest: Figure {
    y: modal.height + Theme.card * 2
    scale: 0.9
  }
  Guest { x: modal.width * 0.11; key: modal.offer.FirstCharacter }
  Guest { x: modal.width * 0.89; key: modal.offer.SecondCharacter }

  Panel {
    id: bag
    anchors.centerIn: parent
    width: 1180
    height: 920
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    Swipe {
      anchors.fill: parent
      visible: vm.Models.length > 1
      onSwiped: by => act("SwitchToFlashSaleView", by < 0)
    }
    Touch { anchors.fill: parent; visible: vm.Models.length < 2 }

    Box {
      id: head
      width: parent.width
      height: 196
      radius: parent.radius
      round: Box.Top
      color: Theme.tones.warm.top
      colorTo: Theme.tones.warm.bottom
      Column {
        anchors.centerIn: parent
        width: parent.width - 3 * Theme.touchLarge
        Label { objectName: "catchphraseText"; width: parent.width; align: Label.Center; visible: text !== ""; text: modal.offer.Catchphrase; weight: Theme.bold; color: Theme.tones.warm.text }
        Label { objectName: "titleText"; width: parent.width; align: Label.Center; text: modal.offer.Title; size: Theme.sizeHeading; weight: Theme.heavy; color: Theme.tones.warm.text }
        Label { objectName: "remainingTimeText"; width: parent.width; align: Label.Center; text: vm.RemainingTimeText; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.tones.warm.text }
      }
    }
    IconButton {
      objectName: "closeButton"
      isWayBack: true
      anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
      icon: "close"
      onClicked: act("Leave")
    }

    // ---- One bag

    Item {
      visible: modal.offer.IsSale
      anchors { left: parent.left; right: parent.right; top: head.bottom; bottom: foot.top; margins: Theme.gapXL }
      Label { id: line; objectName: "subCatchphraseText"; width: parent.width; align: Label.Center; text: modal.offer.SubCatchphrase; size: Theme.sizeLarge; weight: Theme.bold }
      IconGrid {
        anchors { left: parent.left; right: parent.right; top: line.bottom; bottom: buy.top; margins: Theme.gapL }
        centers: true
        rows: modal.offer.Icons
        emptyText: ""
        onPicked: index => act("OpenDetailWindow", index)
      }
      Row {
        id: buy
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        spacing: Theme.gapXL
        PriceTag { anchors.verticalCenter: parent.verticalCenter; text: modal.offer.PriceText; picture: modal.offer.PriceIcon; size: Theme.sizeTitle }
        Button {
          objectName: "purchaseButton"
          width: Theme.windowButton
          text: "購入"
          dimmed: modal.offer.IsExpired
          onClicked: act("SelectFlashSale")
        }
      }
    }

    // ---- A relay

    List {
      visible: modal.offer.IsRelay
      objectName: "steps"
      anchors { left: parent.left; right: parent.right; top: head.bottom; bottom: foot.top; margins: Theme.gapXL }
      rows: modal.offer.Steps
      emptyText: ""
      delegate: Card {
        id: step
        required property var row
        required property int index
        objectName: "step"
        width: ListView.view.width
        height: 150
        selected: step.row.IsCurrentStep && !step.row.IsCovered
        onClicked: act("SelectFlashRelay", index)
        Icon {
          visible: step.index > 0
          anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top; verticalCenterOffset: -Theme.gapS }
          name: "down"
          size: Theme.sizeText
          color: Theme.tropicalOrange
        }
        Tag {
          id: number
          anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          strong: step.row.IsCurrentStep
          tone: "warm"
          text: "STEP " + step.row.Step
        }
        Row {
          anchors { left: number.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapM
          Repeater {
            model: step.row.Icons
            IconCard {
              required property int index
              required property var modelData
              width: Theme.touchLarge
              height: width
              icon: modelData
              onClicked: act("OpenStepDetailWindow", step.index, index)
            }
          }
        }
        Row {
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapM
          Icon { anchors.verticalCenter: parent.verticalCenter; visible: step.row.IsLocked && step.row.IsCovered; name: "lock"; size: Theme.sizeTitle; color: Theme.inkFaint }
          Icon { anchors.verticalCenter: parent.verticalCenter; visible: step.row.IsPurchased; name: "done"; size: Theme.sizeTitle; color: Theme.tones.good.bottom }
          Label { anchors.verticalCenter: parent.verticalCenter; text: step.row.PriceText; size: Theme.sizeLarge; weight: Theme.heavy }
          Button {
            anchors.verticalCenter: parent.verticalCenter
            height: Theme.touchSmall
            width: Theme.card
            size: Theme.sizeSmall
            tone: step.row.IsFree ? "good" : "primary"
            text: step.row.IsPurchased ? "獲得済" : step.row.ButtonText
            dimmed: step.row.IsCovered
            onClicked: act("SelectFlashRelay", step.index)
          }
        }
      }
    }

    // ---- What holds for all

    Item {
      id: foot
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      height: Theme.touchSmall
      PageDots {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
        count: vm.Models.length
        current: vm.CurrentViewIndex
        size: Theme.gapM
      }
      Label {
        objectName: "paidGemExpirationText"
        anchors { left: parent.left; right: law.left; bottom: parent.bottom; rightMargin: Theme.gapM }
        align: Label.Center
        text: vm.PaidGemNote
        size: Theme.sizeNote
        color: Theme.inkSoft
      }
      Button {
        id: law
        objectName: "lawNotice"
        anchors { right: parent.right; bottom: parent.bottom }
        visible: vm.ShowsLawNotice
        width: visible ? 310 : 0
        height: Theme.touchSmall
        size: Theme.sizeNote
        tone: "quiet"
        text: "特定商取引法に基づく表記"
        onClicked: act("OpenLawNotice")
      }
    }
  }
  Arrows {
    anchors.centerIn: bag
    width: bag.width + 2.6 * Theme.touchLarge
    canGoBack: vm.Models.length > 1
    canGoOn: vm.Models.length > 1
    onTurned: by => act("SwitchToFlashSaleView", by > 0)
  }
}
