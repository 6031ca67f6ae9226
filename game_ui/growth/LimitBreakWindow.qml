import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  id: view
  frame: vm.Frame
  size: ModalWindow.Medium
  okDimmed: !vm.Model.CanExecute
  onPressed: button => button === ModalWindow.Ok ? act("Execute") : act("Press", button)

  Lead { id: lead; text: vm.Model.Lead }
  Item {
    id: guideResultHole
    objectName: "guideResultHole"
    anchors { top: lead.bottom; topMargin: Theme.gapL }
    width: parent.width
    height: rows.height
    ThingIcon { id: before; anchors.verticalCenter: parent.verticalCenter; icon: vm.Model.Before }
    Icon {
      anchors { left: before.right; right: after.left; verticalCenter: parent.verticalCenter }
      horizontalAlignment: Text.AlignHCenter
      name: "right"
      size: Theme.sizeHeading
      color: Theme.tropicalOrange
    }
    ThingIcon { id: after; x: Theme.card * 1.5; anchors.verticalCenter: parent.verticalCenter; icon: vm.Model.After }
    Column {
      id: rows
      anchors.right: parent.right
      width: parent.width - after.x - after.width - Theme.gapXL
      Repeater {
        model: vm.Model.Rows
        ChangeRow {
          required property var row
          width: rows.width
          name: row.Name
          before: row.Before
          after: row.After
          isHigher: row.IsHigher
        }
      }
    }
  }
  Box {
    id: guideUseItemHole
    objectName: "guideUseItemHole"
    anchors { top: guideResultHole.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
    width: parent.width
    radius: Theme.radiusL
    color: Theme.desk
    Row {
      id: cards
      anchors.centerIn: parent
      spacing: Theme.gapL
      readonly property real side: Math.min(Theme.card, guideUseItemHole.height - Theme.gapL)
      Repeater {
        model: vm.Model.Cards
        IconCard {
          required property var row
          objectName: "card"
          width: cards.side
          height: cards.side
          icon: row.Icon
          enabled: vm.Model.IsAnyStyleCard
          onClicked: act("ChooseStyleCards", false)
        }
      }
      Label {
        anchors.verticalCenter: parent.verticalCenter
        visible: !vm.Model.IsAnyStyleCard
        text: visible ? "所持数　" + vm.Model.Cards.get(0).BeforeStock + "　<sprite name=right_arrow color=#ff701a>　" + vm.Model.Cards.get(0).AfterStock : ""
        size: Theme.sizeLarge
        weight: Theme.bold
      }
      Button {
        objectName: "batchButton"
        anchors.verticalCenter: parent.verticalCenter
        visible: vm.Model.IsAnyStyleCard
        text: "まとめて選択"
        icon: "cards"
        tone: "plain"
        dimmed: !vm.Model.CanBatch
        onClicked: act("ChooseStyleCards", true)
      }
    }
  }
}
