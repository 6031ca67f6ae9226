import QtQuick
import Game
import "../icons"
import "../kit"

// What a spirit of the school gives and what raises it, and beside it the yard where its flag flies.
Page {
  id: page
  readonly property var detail: vm.Detail
  readonly property int begun: vm.Begun
  readonly property int risen: vm.Risen
  onBegunChanged: if (begun) lifting.play("VE/schoollevel/main")
  onRisenChanged: if (risen) cheering.play("VE/schoollevel/sub")

  CategoryBar {
    id: bar
    objectName: "guideCategoriesHole"
    y: Theme.radiusL
    rows: vm.Tabs
    current: vm.Current
    onPicked: index => act("Pick", index)
  }
  Row {
    id: yard
    anchors { left: sheet.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapL }
    Repeater {
      id: flags
      model: vm.Actuators
      SchoolFlag {
        required property int index
        required property var row
        objectName: "actuator"
        width: yard.width / Math.max(1, flags.count)
        height: yard.height
        actuator: row
        turn: index
        selected: index === vm.SelectedActuator
        onClicked: act("Select", index)
      }
    }
  }

  Panel {
    id: sheet
    anchors.left: bar.right
    width: 640
    height: parent.height
    Touch { anchors.fill: parent }
    Column {
      anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapXL }
      spacing: Theme.gapM
      SectionTitle { objectName: "nameText"; width: parent.width; text: page.detail.Name }
      Label { width: parent.width; wrap: true; text: page.detail.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
      Column {
        objectName: "guideStatusHole"
        width: parent.width
        Repeater {
          model: page.detail.Rows
          StatusRow { required property var row; width: parent.width; status: row }
        }
      }
    }
    Box {
      anchors { left: parent.left; right: parent.right; bottom: enhance.top; margins: Theme.gapXL }
      visible: page.detail.HasItem
      height: Theme.card
      radius: Theme.radiusM
      color: Theme.desk
      IconCard {
        id: thing
        objectName: "itemIcon"
        anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        width: Theme.tile - Theme.gapXL
        height: width
        icon: page.detail.ItemIcon
        onClicked: act("OpenItemDetail")
      }
      Label { id: itemName; anchors { left: thing.right; right: parent.right; top: parent.top; margins: Theme.gapL } text: page.detail.Item.Head; size: Theme.sizeText; weight: Theme.bold }
      Row {
        anchors { left: thing.right; leftMargin: Theme.gapL; top: itemName.bottom; topMargin: Theme.gapM }
        spacing: Theme.gapM
        Label { anchors.verticalCenter: parent.verticalCenter; text: page.detail.Item.BeforeText; size: Theme.sizeText; weight: Theme.bold; color: Theme.inkSoft }
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeText; color: Theme.azure }
        Label { objectName: "itemAfter"; anchors.verticalCenter: parent.verticalCenter; text: page.detail.Item.AfterText; size: Theme.sizeLarge; weight: Theme.heavy; color: text[0] === "-" ? Theme.tones.danger.deep : Theme.ink }
        Label { anchors.verticalCenter: parent.verticalCenter; text: page.detail.Item.DiffText; size: Theme.sizeSmall; weight: Theme.bold; color: page.detail.Item.IsLess ? Theme.inkGreen : Theme.inkOrange }
      }
    }
    Button {
      id: enhance
      objectName: "enhancementButton"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
      height: Theme.touchLarge
      size: Theme.sizeTitle
      icon: "rise"
      text: "強化する"
      dimmed: page.detail.IsInvalid
      onClicked: act("Enhance")
    }
    Effect { id: lifting; anchors.centerIn: parent }
  }
  Effect { id: cheering; anchors.centerIn: parent }
}
