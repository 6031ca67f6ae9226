import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: !vm.CanDecide
  onPressed: button => act("Press", button)

  Column {
    id: places
    width: Theme.card + Theme.gapXL
    spacing: Theme.gapM
    Repeater {
      model: vm.Places
      SupportPlace {
        width: places.width
        height: Math.min(Theme.card, (window.page.height - 2 * places.spacing) / 3)
        onPicked: act("SelectCharacterType", index)
      }
    }
  }
  Item {
    anchors { left: places.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapXL }
    SortFilterBar { id: tools; width: parent.width }
    IconGrid {
      itemName: "candidate"
      anchors { fill: parent; topMargin: tools.height + Theme.gapM }
      size: Theme.card - Theme.gapL
      rows: vm.Candidates
      emptyText: vm.Bar.IsFiltering ? "条件に合う生徒がいません" : "このタイプの生徒がいません"
      onPicked: index => act("SelectCharacter", index)
    }
  }
}
