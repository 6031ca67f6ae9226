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
      Item {
        id: place
        required property int index
        required property var modelData
        width: places.width
        height: Math.min(Theme.card, (window.page.height - 2 * places.spacing) / 3)
        IconCard {
          objectName: "place"
          anchors.centerIn: parent
          width: parent.height
          height: width
          icon: place.modelData.Icon
          onClicked: act("SelectCharacterType", place.index)
        }
        Tag {
          visible: text !== ""
          anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapS }
          strong: true
          tone: ["danger", "primary", "good"][place.index]
          text: place.modelData.Name
        }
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
      emptyText: "このタイプの生徒がいません"
      onPicked: index => act("SelectCharacter", index)
    }
  }
}
