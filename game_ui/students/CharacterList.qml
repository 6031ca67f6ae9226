import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

TabPage {
  id: page
  footerRoom: Theme.footerRoom
  needs: list.most ? kept.value : Infinity  // nobody has been seen yet
  cards: list

  KeptHeight { id: kept; needs: list.y + (list.count ? list.needs : 0) + Theme.gapM + below.height; width: page.width }
  SortFilterBar { id: tools; width: parent.width }
  Grid {
    id: list
    objectName: "scrollView"
    few: 10
    high: page.room - y - Theme.gapM - below.height
    anchors { top: tools.bottom; topMargin: Theme.gapL; bottom: below.top; bottomMargin: Theme.gapM; left: parent.left; right: parent.right }
    rows: vm.Cards
    cell: Qt.size(Theme.card, Theme.card + Theme.gapM + Theme.sizeHeading + (vm.Cards.count && vm.Cards.get(0).SortValue ? Theme.sizeHeading * 1.4 : 0))
    gap: Theme.gapL
    emptyText: "条件に合う生徒がいません"
    delegate: Item {
      required property var row
      required property int index
      width: list.cellWidth
      height: list.cellHeight
      IconCard {
        id: card
        objectName: "student"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapM }  // labels stand out
        icon: row.Icon
        badge: row.CanLimitBreak ? "!" : ""
        onClicked: act("Open", index)
        Item { objectName: index === 0 ? "guideCellHole" : ""; anchors.fill: parent }
      }
      Icon { anchors.centerIn: card; visible: row.Id === 0; name: "lock"; size: Theme.sizeHeading; color: Theme.inkOnColor }
      Label {
        id: name
        anchors { top: card.bottom; topMargin: Theme.gapXS; horizontalCenter: parent.horizontalCenter }
        width: card.width
        align: Label.Center
        text: row.Name
        size: Theme.sizeNote
        weight: Theme.bold
        overflow: Label.Marquee
      }
      Label {
        anchors { top: name.bottom; horizontalCenter: parent.horizontalCenter }
        visible: text
        width: card.width
        align: Label.Center
        wrap: true
        text: row.SortValue
        size: Theme.sizeNote
        weight: Theme.heavy
      }
    }
  }
  Item {
    id: below
    anchors.bottom: parent.bottom
    width: parent.width
    height: Theme.touchSmall
    Button {
      objectName: "filterLimitBreakableButton"
      height: parent.height
      text: "限界突破可能"
      size: Theme.sizeSmall
      icon: "bolt"
      tone: vm.OnlyLimitBreakable ? "accent" : "plain"
      onClicked: act("SwitchLimitBreakable")
    }
    Row {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      Label { height: Theme.touchSmall; text: "親愛度を表示"; size: Theme.sizeSmall; weight: Theme.bold }
      Toggle { objectName: "affectionViewToggleButton"; anchors.verticalCenter: parent.verticalCenter; checked: vm.ShowsAffection; onClicked: act("SwitchAffection") }
    }
  }
}
