import QtQuick
import Game
import "../icons"
import "../kit"
import "../trophy"

ModalWindow {
  id: modal
  readonly property bool hasPlaces: vm.Model.Locations.length > 0
  readonly property bool showsPlaces: vm.SelectedDetailViewType === "ItemLocation"
  frame: vm.Frame
  size: hasPlaces ? ModalWindow.SmallLong : ModalWindow.Small
  needs: list.y + Math.max(words.implicitHeight + 2 * Theme.gapS, hasPlaces ? list.needs : 0)
  onPressed: button => act("Press", button)

  Column {
    id: head
    width: parent.width
    spacing: Theme.gapM
    ThingIcon {
      objectName: "itemIcon"
      anchors.horizontalCenter: parent.horizontalCenter
      visible: icon
      icon: vm.Model.Icon
    }
    Trophy {
      objectName: "trophy"
      anchors.horizontalCenter: parent.horizontalCenter
      visible: trophy
      trophy: vm.Model.Trophy
    }
    Label {
      objectName: "nameText"
      width: parent.width
      align: Label.Center
      text: vm.Model.ItemName
      size: Theme.sizeTitle
      weight: Theme.heavy
    }
    Tabs {
      anchors.horizontalCenter: parent.horizontalCenter
      width: 640
      visible: modal.hasPlaces
      rows: ["説明", "入手場所"]
      current: modal.showsPlaces ? 1 : 0
      onPicked: index => act("SelectDetailViewType", ["Description", "ItemLocation"][index])
    }
  }
  Scroll {
    id: told
    anchors { top: head.bottom; topMargin: Theme.gapM; bottom: parent.bottom; left: parent.left; right: parent.right }
    visible: !modal.showsPlaces
    Label {    // in the middle of what the places need
      id: words
      objectName: "descriptionText"
      width: parent.width
      height: Math.max(implicitHeight, told.height)
      align: Label.Center
      wrap: true
      text: vm.Model.Description
      lineHeight: 1.5
    }
  }
  List {
    id: list
    objectName: "itemAcquisitionLocationScrollView"
    anchors { top: head.bottom; topMargin: Theme.gapM; bottom: parent.bottom; left: parent.left; right: parent.right }
    visible: modal.showsPlaces
    rows: vm.Model.Locations
    emptyText: "入手場所はありません"
    delegate: Card {
      required property var row
      required property int index
      objectName: "location"
      width: list.width
      height: Theme.touch
      interactable: row.CanJump
      onClicked: act("JumpLocationView", index)
      Icon {
        id: sign
        x: Theme.gapL
        anchors.verticalCenter: parent.verticalCenter
        name: row.IsLocationLocking ? "lock" : "pin"
        size: Theme.sizeText
        color: row.IsLocationLocking ? Theme.inkFaint : Theme.azure
      }
      Label {
        anchors { fill: parent; leftMargin: Theme.touch; rightMargin: Theme.touch }
        objectName: "name"
        text: row.LocationName
        weight: Theme.bold
        color: row.IsLocationLocking ? Theme.inkFaint : Theme.ink
      }
      Icon {
        anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        visible: row.CanJump
        name: "right"
        size: Theme.sizeText
        color: Theme.inkFaint
      }
    }
  }
}
