import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: !vm.CanDecide
  onPressed: button => button === ModalWindow.Ok ? act("Confirm") : act("Press", button)

  SortFilterBar { id: bar; width: parent.width }
  IconGrid {
    anchors { top: bar.bottom; topMargin: Theme.gapL; bottom: parent.bottom; left: parent.left; right: parent.right }
    rows: vm.Candidates
    itemName: "candidate"
    emptyText: vm.Bar.IsFiltering ? "条件に合う生徒がいません" : "登録できる生徒がいません"
    onPicked: index => act("SelectCharacter", index)
  }
}
