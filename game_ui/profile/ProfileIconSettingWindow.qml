import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

// On the left the picture as others will see it, and the two parts it is made of; on the right what each can be.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  onOk: act("PostThumbnail")
  onCancel: act("Press", ModalWindow.Cancel)
  readonly property bool choosesFrame: vm.Category === "Frame"
  readonly property bool showsMemories: vm.IllustType === "Memory"

  Column {
    id: preview
    width: Theme.card * 2 + Theme.gapL
    spacing: Theme.gapXL
    ThingIcon {
      objectName: "playerIcon"
      anchors.horizontalCenter: parent.horizontalCenter
      width: Theme.card + Theme.touchLarge
      height: width
      icon: vm.Preview.PlayerIconArgs
    }
    Row {
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapL
      component Part: Column {
        id: part
        property string category
        property alias icon: card.icon
        property string text
        spacing: Theme.gapS
        IconCard {
          id: card
          objectName: part.objectName + "Card"
          width: Theme.card - Theme.gapL
          height: width
          selected: vm.Category === part.category
          onClicked: act("RefreshCategory", part.category)
        }
        Label { width: card.width; align: Label.Center; text: part.text; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
      }
      Part { objectName: "illustPreview"; category: "Illust"; text: "イラスト"; icon: vm.Preview.IllustIconArgs }
      Part { objectName: "framePreview"; category: "Frame"; text: "フレーム"; icon: vm.Preview.FrameIconArgs }
    }
  }

  Item {
    anchors { left: preview.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    Item {
      visible: !window.choosesFrame
      anchors.fill: parent
      Tabs {
        id: kinds
        width: Math.min(parent.width, Theme.toastLeast)
        rows: ["キャラクター", "メモリー"]
        current: window.showsMemories ? 1 : 0
        onPicked: index => act("SelectIllustType", ["Character", "Memory"][index])
      }
      SortFilterBar {
        id: characterTools
        part: "Characters"
        visible: !window.showsMemories
        anchors { top: kinds.bottom; topMargin: Theme.gapM }
        width: parent.width
      }
      SortFilterBar { part: "Memories"; visible: window.showsMemories; anchors.top: characterTools.top; width: parent.width }
      IconGrid {
        itemName: "illust"
        anchors { fill: parent; topMargin: kinds.height + characterTools.height + 2 * Theme.gapM }
        size: Theme.card - Theme.gapL
        rows: vm.Illusts
        topic: vm.IllustType
        emptyText: window.showsMemories ? vm.Memories.IsFiltering ? "条件に合うメモリーがありません" : "メモリーを所持していません"
                   : vm.Characters.IsFiltering ? "条件に合う生徒がいません" : "キャラクターを所持していません"
        onPicked: index => act("SelectIllustIcon", index)
      }
    }
    IconGrid {
      itemName: "frame"
      visible: window.choosesFrame
      anchors.fill: parent
      rows: vm.Frames
      onPicked: index => act("SelectFrameIcon", index)
    }
  }
}
