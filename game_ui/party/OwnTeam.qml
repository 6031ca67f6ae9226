import QtQuick
import Game
import "../kit"

// The player's half of a `TeamBoard`: who stands in front, who behind, and how strong they are together. What a page
// puts into it stands beside the front row's name.
//
//   OwnTeam { party: vm.Party; onPicked: slot => act("SelectSlot", slot); LevelLimits { model: page.model } }
Column {
  id: half
  property var party
  default property alias content: beside.data
  signal picked(int slot)
  signal held(int slot)
  signal dropped(int from, int to)
  signal strengthPicked
  anchors { bottom: parent.bottom; left: parent.left; right: parent.right }
  spacing: Theme.gapM

  component RowName: Tag { x: (half.width - slots.width) / 2; anchors.verticalCenter: parent.verticalCenter }
  Item {
    width: parent.width
    height: Math.max(front.height, beside.height)
    RowName { id: front; text: "前衛" }
    Row { id: beside; anchors { right: parent.right; verticalCenter: parent.verticalCenter } spacing: Theme.gapS }
  }
  PartySlots {
    id: slots
    objectName: "party"
    anchors.horizontalCenter: parent.horizontalCenter
    columns: 3
    cell: 172
    slots: half.party.Slots
    onPicked: slot => half.picked(slot)
    onHeld: slot => half.held(slot)
    onDropped: (from, to) => half.dropped(from, to)
    Item { objectName: "firstColumn"; width: slots.cell; height: parent.height }
  }
  Item {
    width: parent.width
    height: Theme.touchSmall
    RowName { tone: "good"; text: "後衛" }
    Strength { objectName: "strength"; anchors.horizontalCenter: parent.horizontalCenter; party: half.party; onClicked: half.strengthPicked() }
  }
}
