import QtQuick
import Game
import "../icons"
import "../kit"

// The store in which the ore of a search is spent. Nothing is bought before the player leaves.
Item {
  id: shop
  readonly property var view: vm.TuneUp
  property int seen: 0  // the last press that has been shown
  anchors { fill: parent; topMargin: Theme.headerRoom; leftMargin: Theme.gapXXL; rightMargin: Theme.gapXXL; bottomMargin: Theme.gapXL }

  Panel { anchors { fill: parent; leftMargin: tabs.width } }
  CategoryBar { id: tabs; objectName: "categories"; y: Theme.radiusL; rows: shop.view.Tabs; current: shop.view.Current; onPicked: index => act("TuneUp.SelectTab", index) }

  function placeOf(icon) {
    let place = 0
    while (place < view.Tabs.length && view.Tabs.get(place).Icon !== icon) ++place
    return place
  }
  component TabHole: Item {  // for guides
    property string icon
    x: tabs.x
    y: tabs.y + shop.placeOf(icon) * tabs.step - tabs.contentY
    width: tabs.width
    height: Theme.touchLarge
  }
  TabHole { objectName: "guideTypeEquipementButtonHole"; icon: "wrench" }
  TabHole { objectName: "guideMiningButtonHole"; icon: "hammer" }
  TabHole { objectName: "guideArtifactButtonHole"; icon: "sparkle" }

  Item {
    id: sheet
    anchors { fill: parent; leftMargin: tabs.width + Theme.gapXL; rightMargin: Theme.gapXL; topMargin: Theme.gapL; bottomMargin: Theme.gapL }

    Row {
      id: groups
      spacing: Theme.gapS
      height: Theme.touchSmall
      Repeater {
        model: shop.view.Groups
        Button { objectName: "group"; implicitHeight: Theme.touchSmall; size: Theme.sizeSmall; text: row.Text; icon: row.IsLocked ? "lock" : ""; dimmed: row.IsLocked; tone: row.IsSelected ? "primary" : "plain"; onClicked: act("TuneUp.SelectGroup", index) }
      }
      Label { objectName: "dailyLimit"; anchors.verticalCenter: parent.verticalCenter; text: shop.view.DailyLimit; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
    Row {
      anchors.right: parent.right
      spacing: Theme.gapM
      Label { anchors.verticalCenter: parent.verticalCenter; text: shop.view.MagnificationTitle; size: Theme.sizeSmall; color: Theme.inkSoft }
      Button { objectName: "magnificationButton"; implicitWidth: 150; implicitHeight: Theme.touchSmall; text: shop.view.Magnification; tone: "plain"; onClicked: act("TuneUp.SwitchMagnification") }
    }

    Grid {
      id: cards
      objectName: "guidePanelHole"
      anchors { left: parent.left; right: info.left; top: groups.bottom; bottom: parent.bottom; topMargin: Theme.gapM; rightMargin: Theme.gapXL }
      cell: Qt.size(520, 190)
      rows: vm.TuneUpCards
      emptyText: "ここには、まだ何もありません"
      delegate: Item {
        id: cell
        required property var row
        width: cards.cellWidth
        height: cards.cellHeight
        TuneUpCard { anchors { fill: parent; bottomMargin: cards.gap } card: cell.row; store: shop }
      }
    }

    Item {
      id: info
      anchors { right: parent.right; top: groups.bottom; bottom: parent.bottom; topMargin: Theme.gapM }
      width: 360
      Column {
        width: parent.width
        spacing: Theme.gapM
        ThingIcon { anchors.horizontalCenter: parent.horizontalCenter; width: Theme.card - Theme.gapXL; height: width; visible: !!shop.view.InfoIcon; icon: shop.view.InfoIcon }
        Label { width: parent.width; align: Label.Center; text: shop.view.InfoName; weight: Theme.heavy; color: Theme.ink }
        Label { width: parent.width; height: 5.5 * size; verticalAlign: Label.Top; wrap: true; text: shop.view.InfoText; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
      Column {
        anchors.bottom: parent.bottom
        width: parent.width
        spacing: Theme.gapM
        Currency { objectName: "guideStoneHole"; width: parent.width; ground: Theme.desk; picture: shop.view.OrePicture; text: shop.view.Ore; onClicked: act("OpenOre") }
        Row {
          spacing: Theme.gapM
          Button { objectName: "detailButton"; width: (info.width - Theme.gapM) / 2; text: "装備一覧"; tone: "plain"; size: Theme.sizeSmall; onClicked: act("TuneUp.OpenDetail") }
          Button { objectName: "pauseButton"; isWayBack: true; width: (info.width - Theme.gapM) / 2; text: "中断"; tone: "plain"; size: Theme.sizeSmall; onClicked: act("TuneUp.Pause") }
        }
        Button { objectName: "guideCompleteButtonHole"; width: parent.width; height: Theme.touchLarge; icon: "check"; text: "強化を終える"; onClicked: act("TuneUp.Leave") }
      }
    }
  }
}
