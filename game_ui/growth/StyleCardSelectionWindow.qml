import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: vm.Model.IsBatch ? ModalWindow.SmallWide : ModalWindow.Medium
  needs: vm.Model.IsBatch ? Infinity : cards.y + cards.needs
  okDimmed: !vm.Model.IsFull
  onPressed: button => act("Press", button)

  Lead { id: lead; text: vm.Model.Lead }
  Row {
    id: slots
    anchors { top: lead.bottom; topMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
    spacing: vm.Model.IsBatch ? Theme.gapXXL * 2 : Theme.gapXL
    Repeater {
      model: vm.Model.Slots
      Column {
        required property var row
        required property int index
        spacing: Theme.gapS
        IconCard {
          objectName: "slot"
          anchors.horizontalCenter: parent.horizontalCenter
          icon: row.Icon
          enabled: !vm.Model.IsBatch
          onClicked: act("RemoveSlot", index)
        }
        Label { visible: row.Title; width: Theme.card * 1.6; align: Label.Center; text: row.Title; weight: Theme.bold }
        Label {
          visible: row.CharacterName
          width: Theme.card * 1.6
          align: Label.Center
          text: row.CharacterName
          size: Theme.sizeSmall
          color: Theme.inkSoft
        }
      }
    }
  }
  IconGrid {
    id: cards
    anchors { top: slots.bottom; topMargin: Theme.gapL; bottom: parent.bottom; left: parent.left; right: parent.right }
    visible: !vm.Model.IsBatch
    itemName: "styleCard"
    rows: vm.Model.Items
    emptyText: "使用できるスタイルカードがありません"
    onPicked: index => act("SelectStyleCard", index)
  }
}
