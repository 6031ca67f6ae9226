import QtQuick
import Game
import "../kit"

ListWindow {
  rows: vm.Cards
  delegate: Card {
    required property var row
    objectName: "area"
    width: ListView.view.width
    height: Theme.touchLarge + Theme.gapM
    selected: row.IsSelected
    onClicked: act("Select", row.Level)
    Label {
      anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      text: row.Text
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
    }
    Row {
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      Tag { anchors.verticalCenter: parent.verticalCenter; visible: row.EnableLevelUp; text: "装備を強化できる"; tone: "good" }
      Label { text: "装備上限 " + row.EquipmentMaxLevel; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
  }
}
