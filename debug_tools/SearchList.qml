import QtQuick
import Game
import "../game_ui/kit"

// Rows below a field that searches them: `SearchList { list: vm.Places; onSearched: text => act("Places.Search", text) }`
Item {
  id: box
  property var list
  property string title
  property string itemName: "row"
  signal searched(string text)
  signal picked(int index)

  TextField { id: field; objectName: box.itemName + "Search"; width: parent.width; counts: false; placeholder: box.title; text: box.list.Typed ?? ""; onEdited: text => box.searched(text) }
  List {
    id: rows
    anchors { left: parent.left; right: parent.right; top: field.bottom; bottom: parent.bottom; topMargin: Theme.gapM }
    spacing: Theme.gapS
    rows: box.list.Rows
    emptyText: "ありません"
    delegate: Touch {
      id: cell
      required property var row
      required property int index
      readonly property bool on: index === box.list.Selected
      objectName: box.itemName
      width: rows.width
      height: Theme.touchSmall
      onClicked: box.picked(index)
      Box { anchors.fill: parent; radius: Theme.radiusS; color: cell.on ? Theme.tones.primary.pale : cell.hovered ? Theme.desk : Theme.paper; border: cell.on ? Theme.frame : Theme.lineWidth; borderColor: cell.on ? Theme.azure : Theme.line }
      Label { anchors { fill: parent; leftMargin: Theme.gapM; rightMargin: Theme.gapM } text: cell.row.Text; size: Theme.sizeSmall; weight: Theme.bold }
    }
  }
}
