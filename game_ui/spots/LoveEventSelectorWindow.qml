import QtQuick
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: vm.Cards.length > 3 ? ModalWindow.Large : ModalWindow.Medium
  onPressed: button => act("Press", button)
  List {
    id: list
    objectName: "cards"
    anchors { top: parent.top; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    width: Math.min(parent.width, vm.Cards.length * (372 + spacing) - spacing + Theme.gapM)
    across: true
    spacing: Theme.gapXXL
    rows: vm.Cards
    emptyText: ""
    delegate: Card {
      required property var row
      required property int index
      objectName: "card"
      width: 372
      height: 660
      onClicked: act("Select", index)
      LoveEventCard { anchors.fill: parent; card: row }
    }
  }
}
