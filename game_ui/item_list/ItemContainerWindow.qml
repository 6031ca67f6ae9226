import QtQuick
import Game
import "../icons"
import "../kit"

// A box before it is opened: what is inside, and how many are opened at once.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: vm.Model.DisableText !== ""
  onPressed: button => act("Press", button)

  Item {
    id: box
    width: 700
    height: parent.height
    Column {
      anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      ThingIcon { objectName: "itemIcon"; anchors.horizontalCenter: parent.horizontalCenter; icon: vm.Model.Icon }
      Label { objectName: "itemNameText"; width: parent.width; align: Label.Center; text: vm.Model.Name; size: Theme.sizeTitle; weight: Theme.heavy }
      Label {
        width: parent.width
        height: Math.min(implicitHeight, 4 * Theme.sizeText * 1.5)
        align: Label.Center
        wrap: true
        text: vm.Model.ItemDescription
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
      Item { width: 1; height: Theme.gapS }
      Stepper {
        objectName: "countOperator"
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !vm.Model.DisableOperation
        value: vm.Model.Count
        to: vm.Model.MaxCount
        onPicked: count => act("Choose", count)
        onRefused: by => act("RefuseCount", by)
      }
      Label {
        objectName: "consumeText"
        width: parent.width
        align: Label.Center
        text: vm.Model.DisableOperation ? "アイテムが不足しています" : vm.Model.ConsumeText
        size: Theme.sizeSmall
        weight: Theme.bold
        color: vm.Model.DisableOperation ? Theme.inkRed : Theme.inkSoft
      }
    }
  }
  Box {
    anchors { left: box.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapXL }
    radius: Theme.radiusL
    color: Theme.desk
    colorTo: Theme.desk
    Label {
      id: told
      objectName: "descriptionText"
      anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
      align: Label.Center
      wrap: true
      text: vm.Model.Description
      weight: Theme.bold
    }
    IconGrid {
      id: contents
      anchors { left: parent.left; right: parent.right; top: told.bottom; bottom: parent.bottom; margins: Theme.gapL; rightMargin: Theme.gapXXL }
      itemName: "content"
      centers: true
      rows: vm.Model.Contents
      emptyText: ""
      onPicked: index => act("SelectItemBundle", index)
    }
  }
}
