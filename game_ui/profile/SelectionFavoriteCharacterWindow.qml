import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  firstIcon: "undo"
  onOk: act("UpdateFavoriteCharacters")
  onCancel: act("Press", ModalWindow.Cancel)
  onPressed: button => { if (button === ModalWindow.CustomFirst) act("RemoveFavoriteCharacters") }

  Row {
    id: favorites
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapL
    Repeater {
      model: vm.FavoriteCharacters
      IconCard {
        required property var modelData
        required property int index
        objectName: "favoriteIconSlot"
        width: Theme.card
        height: width
        icon: modelData
        onClicked: act("SelectSlot", index)
      }
    }
  }
  SortFilterBar { id: tools; anchors { top: favorites.bottom; topMargin: Theme.gapL } width: parent.width }
  IconGrid {
    itemName: "candidate"
    anchors { fill: parent; topMargin: favorites.height + tools.height + Theme.gapL + Theme.gapM }
    size: Theme.card - Theme.gapL
    rows: vm.Candidates
    emptyText: "条件に合う生徒がいません"
    onPicked: index => act("SelectCharacterIcon", index)
  }
}
