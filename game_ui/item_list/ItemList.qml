import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

// The player's backpack: what can be used, what students grow by, and memories.
TabPage {
  id: page
  readonly property bool showsMemories: vm.Shown === "Memory"
  footerRoom: Theme.footerRoom
  categories: vm.Tabs
  current: vm.Current
  onPicked: index => act("Pick", index)
  needs: things.count ? things.y + things.needs : Infinity
  cards: things

  SortFilterBar {
    id: tools
    width: parent.width
    visible: page.showsMemories
  }
  IconGrid {
    id: things
    objectName: "scrollView"
    few: 10
    high: page.room - (page.showsMemories ? tools.height + Theme.gapM : 0)
    anchors {
      left: parent.left
      right: parent.right
      top: page.showsMemories ? tools.bottom : parent.top
      bottom: parent.bottom
      topMargin: page.showsMemories ? Theme.gapM : 0
    }
    itemName: "thing"
    rows: vm.Cells
    topic: page.current
    emptyText: page.showsMemories ? "あてはまるメモリーはありません" : "まだ何も持っていません"
    onPicked: index => act("SelectCell", index)
  }
}
