import QtQuick
import Game
import "../icons"
import "../kit"

// Who stands in the four places of an attribute.
ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: grid.y + grid.needs
  onPressed: button => act("Press", button)
  Lead { id: lead; text: vm.HeadText }
  Row {
    id: slots
    anchors { horizontalCenter: parent.horizontalCenter; top: lead.bottom; topMargin: Theme.gapL }
    spacing: Theme.gapL
    Repeater {
      model: vm.Slots
      IconCard {
        required property int index
        required property var modelData
        objectName: "slot"
        width: 148
        height: width
        icon: modelData
        onClicked: act("SelectSlot", index)
      }
    }
  }
  Grid {
    id: grid
    objectName: "candidates"
    anchors { top: slots.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: parent.bottom }
    rows: vm.Characters
    centers: true
    cell: Qt.size(148, 148)
    emptyText: "選択できるキャラクターがいません"
    delegate: IconCard {
      required property var row
      required property int index
      objectName: "candidate"
      width: 148
      height: width
      icon: row
      onClicked: act("SelectCharacter", index)
    }
  }
}
