import QtQuick
import Game
import "../icons"
import "../kit"

// How likely everyone is: by rarity first, then one by one.
ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  needs: list.y + list.needs + Theme.gapM + cautions.height
  onPressed: button => act("Press", button)

  component Rates: Row {
    id: rates
    property var rows
    spacing: Theme.gapL
    Repeater {
      model: rates.rows
      Column {
        required property var modelData
        Label { visible: text; text: modelData.Caption; size: Theme.sizeNote; color: Theme.inkSoft }
        Label { objectName: "rate"; text: modelData.Rate; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.inkBlue }
      }
    }
  }

  Tabs {
    id: steps
    width: parent.width
    visible: count > 0
    rows: vm.Tabs
    current: vm.Current
    onPicked: index => act("SelectRateIndex", index)
  }
  Row {
    id: head
    anchors { top: steps.visible ? steps.bottom : parent.top; topMargin: steps.visible ? Theme.gapM : 0 }
    width: parent.width
    spacing: Theme.gapM
    Repeater {
      model: vm.Model.Rarities
      Box {
        required property var modelData
        width: (head.width - 2 * Theme.gapM) / 3
        height: 124
        radius: Theme.radiusM
        color: Theme.desk
        Picture { x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; width: 130; height: 70; key: modelData.Picture; fillMode: Picture.Fit }
        Rates { x: 176; anchors.verticalCenter: parent.verticalCenter; rows: modelData.Rates }
      }
    }
  }
  List {
    id: list
    objectName: "rates"
    anchors { top: head.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: cautions.top; bottomMargin: Theme.gapM }
    rows: vm.Model.Students
    topic: vm.Current
    delegate: Item {
      id: cell
      required property var row
      required property int index
      width: ListView.view.width - Theme.gapL
      height: 132
      Panel { anchors.fill: parent; radius: Theme.radiusM; lift: Theme.liftLow }
      IconCard {
        objectName: "rateIcon"
        x: Theme.gapM
        anchors.verticalCenter: parent.verticalCenter
        width: 104
        height: width
        icon: cell.row.Icon
        onClicked: act("OpenCharacterDetailWindow", cell.index)
      }
      Column {
        x: 144
        anchors.verticalCenter: parent.verticalCenter
        width: 560
        Label { width: parent.width; text: cell.row.SecondName; size: Theme.sizeSmall; color: Theme.inkSoft }
        Label { width: parent.width; text: cell.row.Name; size: Theme.sizeLarge; weight: Theme.bold }
      }
      Row {
        x: 730
        anchors.verticalCenter: parent.verticalCenter
        spacing: Theme.gapM
        Tag { visible: cell.row.PickupType === "Pickup"; strong: true; tone: "accent"; text: "PICK UP" }
        Tag { visible: cell.row.PickupType === "Wishlist"; strong: true; tone: "warm"; text: "WISH" }
        Tag { visible: !cell.row.HasCharacter; text: "未獲得" }
        Tag { visible: cell.row.IsAbsent; tone: "off"; text: "排出なし" }
      }
      Rates { anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } rows: cell.row.Rates }
    }
  }
  Label {
    id: cautions
    anchors.bottom: parent.bottom
    width: parent.width
    wrap: true
    text: vm.Cautions
    size: Theme.sizeNote
    color: Theme.inkSoft
  }
}
