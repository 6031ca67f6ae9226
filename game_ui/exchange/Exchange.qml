import QtQuick
import Game
import "../kit"

// What has been collected is exchanged here: shops on the left, their shelves in the middle, and above them what the
// player can spend.
TabPage {
  id: page
  footerRoom: Theme.footerRoom
  categories: vm.Tabs
  current: vm.Current
  onPicked: index => act("Pick", index)
  needs: offers.count ? offers.y + offers.needs : Infinity
  readonly property bool hasFew: offers.count > 0 && offers.count <= 4    // two large ones in a row
  hasCompanyBeside: hasFew

  Item {
    id: above
    width: parent.width
    height: coins.y + Theme.touchSmall
    Tabs {
      id: regular
      objectName: "regularTabs"
      visible: count > 0
      width: Math.min(parent.width * 0.5, count * 300)
      height: Theme.touchSmall
      rows: vm.RegularTabs
      current: vm.CurrentRegular
      onPicked: index => act("PickRegular", index)
    }
    List {
      id: coins
      readonly property real start: regular.visible ? regular.width + Theme.gapL : 0
      readonly property real rest: parent.width - start - tools.width - Theme.gapL
      readonly property bool fits: count * (210 + spacing) <= rest  // beside the others, or else they have their own line
      x: fits ? start : 0
      y: fits ? 0 : Theme.touchSmall + Theme.gapS
      width: fits ? rest : parent.width
      height: Theme.touchSmall + Theme.gapL
      across: true
      rows: vm.Model.TradeItems
      emptyText: ""
      delegate: Touch {
        id: coin
        required property int index
        required property var modelData
        objectName: "tradeItem"
        width: 210
        height: Theme.touchSmall - Theme.gapS
        scale: pressed ? 0.96 : 1
        onClicked: act("OpenTradeItem", index)
        Box { anchors.fill: parent; radius: Theme.roundEnds; color: Theme.desk; colorTo: Theme.desk }
        Picture { x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: 52; height: 52; key: coin.modelData.Picture }
        Label {
          objectName: "stockText"
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          text: coin.modelData.StockText
          weight: Theme.heavy
        }
      }
    }
    Row {
      id: tools
      anchors.right: parent.right
      height: Theme.touchSmall
      spacing: Theme.gapM
      Tag {
        objectName: "remainingDateText"
        anchors.verticalCenter: parent.verticalCenter
        visible: text !== ""
        text: vm.Model.RemainingDateText
      }
      Button {
        objectName: "resetButton"
        visible: vm.Model.AllowManualReset
        height: parent.height
        size: Theme.sizeSmall
        tone: "plain"
        icon: "refresh"
        text: "商品を補充"
        dimmed: !vm.Model.CanExecuteManualReset
        onClicked: act("ResetExchange")
      }
    }
  }
  Leaf { target: offers; current: vm.CurrentRegular }
  Grid {
    id: offers
    objectName: "swapItems"
    anchors { left: parent.left; right: parent.right; top: above.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    cell: page.hasFew ? Qt.size(560, 262) : Qt.size(460, 218)
    gap: Theme.gapL
    rows: vm.Model.Cards
    topic: page.current + "/" + vm.CurrentRegular
    emptyText: "いま交換できるものはありません"
    delegate: Item {
      id: place
      required property var row
      required property int index
      width: GridView.view.cellWidth
      height: GridView.view.cellHeight
      ExchangeCell {
        objectName: "offer"
        width: parent.width - Theme.gapL
        height: parent.height - Theme.gapL
        offer: place.row
        interactable: !place.row.IsSoldOut
        onClicked: act("SelectCard", place.index)
        onAsked: act("OpenThing", place.index)
      }
    }
  }
}
