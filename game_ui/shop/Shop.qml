import QtQuick
import Game
import "../kit"

// The school store: five departments on index tabs, each with what it has today.
TabPage {
  id: page
  footerRoom: Theme.footerRoom
  categories: vm.Tabs
  current: vm.Current
  onPicked: index => act("SelectCategory", index)
  readonly property bool hasShelves: vm.Shown !== "MissionPass" && vm.Shown !== "Subscription"
  needs: hasShelves && list.count ? list.y + list.needs : Infinity

  Item {
    id: shelves
    anchors.fill: parent
    visible: page.hasShelves
    Tabs {
      id: tabs
      objectName: "shelfTabs"
      visible: count > 0
      width: count * 280
      height: visible ? implicitHeight : 0
      rows: vm.Shelves.Tabs
      current: vm.Shelves.Current
      onPicked: index => act("Shelves.SelectTab", index)
    }
    Button {
      objectName: "memories"
      anchors { right: parent.right; verticalCenter: tabs.verticalCenter }
      visible: vm.Shelves.HasMemories
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "warm"
      icon: "image"
      text: "メモリー特集"
      badge: vm.Shelves.MemoryBadge
      onClicked: act("MoveToMemories")
    }
    Grid {
      id: list
      objectName: "products"
      anchors { fill: parent; topMargin: tabs.visible ? tabs.height + Theme.gapM : 0 }
      readonly property real fullHeight: page.room - y - gap - Theme.gapL
      // A short shelf is filled, where there is enough room to say more.
      cell: Qt.size(484, count <= columns && fullHeight > 1.5 * 306 ? Math.min(fullHeight, 600) : 306)
      rows: vm.Shelves.Cards
      topic: page.current + "/" + vm.Shelves.Current
      emptyText: "いまは何も並んでいません"
      delegate: Item {
        required property var row
        required property int index
        width: list.cellWidth
        height: list.cellHeight
        ShopCell {
          objectName: "product"
          width: list.cellWidth
          height: list.cell.height
          product: row
          onClicked: act("Shelves.SelectCell", index)
        }
      }
    }
    Leaf { target: list; current: vm.Shelves.Current }
    Item { objectName: "guideCellHole"; x: list.x; y: list.y; width: list.cellWidth; height: list.cell.height }
  }
  ShopPasses { anchors.fill: parent; visible: vm.Shown === "MissionPass" }
  ShopSubscriptions { anchors.fill: parent; visible: vm.Shown === "Subscription" }

  Item {
    objectName: "guideGeneralCategoryHole"
    x: -Theme.categoryWidth - Theme.gapXL
    y: Theme.radiusL - Theme.gapXL + Theme.touchLarge + Theme.gapS
    width: Theme.categoryWidth
    height: Theme.touchLarge
  }
}
