import QtQuick
import Game
import "../kit"
import "../icons"

// The places of a party, which are changed by dragging. Who is dragged follows the finger; who stands at the goal makes
// room at once, so that the player sees the new party before letting go.
//
//   PartySlots {
//     slots: vm.Party.Slots; columns: 3
//     onPicked: slot => act("SelectSlot", slot); onHeld: slot => act("OpenSlotDetail", slot)
//     onDropped: (from, to) => act("Drop", from, to)    // -1: beside all places
//   }
//
// It stands behind its neighbours in the file, so that the dragged one passes over them.
Item {
  id: party
  property alias slots: seats.model
  property int columns: 6
  property real cell: Theme.card
  property real gap: Theme.gapM
  property bool canDrag: true
  signal picked(int slot)
  signal held(int slot)
  signal dropped(int from, int to)

  // While somebody is dragged:
  property int from: -1
  property int to: -1

  implicitWidth: columns * (cell + gap) - gap
  implicitHeight: Math.ceil(seats.count / columns) * (cell + gap) - gap

  function across(slot) { return slot % columns * (cell + gap) }
  function down(slot) { return Math.floor(slot / columns) * (cell + gap) }
  function slotAt(x, y) {
    for (let slot = 0; slot < seats.count; ++slot) {
      const left = across(slot) - gap / 2, top = down(slot) - gap / 2
      if (x < left || y < top || x >= left + cell + gap || y >= top + cell + gap) continue
      return seats.itemAt(slot).isLocked ? -1 : slot
    }
    return -1
  }

  function lift(slot) {
    landing.stop()
    magnet.icon = seats.itemAt(slot).icon
    magnet.swing = 0
    from = to = slot
  }
  function carry(x, y) {
    magnet.swing = Math.max(-8, Math.min(8, x - magnet.x))
    magnet.x = x
    magnet.y = y
    to = slotAt(x + cell / 2, y + cell / 2)
  }
  function drop() {
    const left = from, goal = to
    const seat = seats.itemAt(left), other = goal >= 0 && goal !== left ? seats.itemAt(goal) : null
    const at = other ? Qt.point(other.x + other.shiftX, other.y + other.shiftY) : null
    const before = JSON.stringify(seat.icon)
    dropped(left, goal)    // the icons have changed places when this returns, unless it was refused
    const moved = other && JSON.stringify(seat.icon) !== before
    from = to = -1
    if (moved) seat.comeFrom(at)
    land(moved ? goal : left)
  }
  function cancel() {
    if (from < 0) return
    const left = from
    from = to = -1
    land(left)
  }
  function land(slot) {
    magnet.icon = seats.itemAt(slot).icon
    tack.click()
    landing.goal = slot
    landing.restart()
  }

  Repeater {
    id: seats
    Item {
      id: seat
      objectName: "slot"
      required property int index
      required property var row
      readonly property var icon: row.Icon
      readonly property bool isLocked: !!row.LockMessage
      property bool opens: row.PlayUnlockAnimation ?? false    // until its effect has been seen
      readonly property bool isAway: party.from === index || landing.running && landing.goal === index
      readonly property bool givesWay: party.to === index && party.from !== index && party.from >= 0
      property alias shiftX: shift.x
      property alias shiftY: shift.y
      x: party.across(index)
      y: party.down(index)
      width: party.cell
      height: party.cell

      function comeFrom(place) {
        making.stop()
        shift.x = place.x - x
        shift.y = place.y - y
        makeRoom(0, 0)
      }
      function makeRoom(x, y) {
        making.stop()
        makingAcross.to = x
        makingDown.to = y
        making.start()
      }
      onGivesWayChanged: {
        if (givesWay) makeRoom(party.across(party.from) - x, party.down(party.from) - y)
        else if (party.from >= 0) makeRoom(0, 0)
        else { making.stop(); shift.x = shift.y = 0 }
      }

      Box {    // the place itself, seen while nobody is on it
        anchors { fill: parent; margins: Theme.gapXS }
        visible: seat.isAway || seat.givesWay
        radius: Theme.radiusM
        color: Theme.desk
        border: seat.givesWay || party.to === seat.index ? Theme.edge : Theme.lineWidth
        borderColor: seat.givesWay || party.to === seat.index ? Theme.azure : Theme.line
      }
      IconCard {
        id: card
        objectName: "card"
        width: parent.width
        height: parent.height
        icon: seat.icon
        opacity: seat.isAway ? 0 : 1
        transform: Translate { id: shift }
        onClicked: if (party.from < 0) party.picked(seat.index)
        onLongPressed: if (party.from < 0) party.held(seat.index)
        onDragged: moved => {
          if (!party.canDrag || seat.isLocked) return
          if (party.from < 0) party.lift(seat.index)
          party.carry(seat.x + moved.x, seat.y + moved.y)
        }
        onDragEnded: if (party.from >= 0) party.drop()
        onPressedChanged: if (!pressed) Qt.callLater(party.cancel)    // the touch was taken away
      }
      ParallelAnimation {
        id: making
        NumberAnimation { id: makingAcross; target: shift; property: "x"; duration: Theme.brisk; easing.type: Theme.settle }
        NumberAnimation { id: makingDown; target: shift; property: "y"; duration: Theme.brisk; easing.type: Theme.settle }
      }
      Box {
        anchors.fill: parent
        visible: seat.isLocked || seat.opens
        radius: Theme.radiusM
        color: Theme.desk
        border: Theme.lineWidth
        borderColor: Theme.line
        Icon { anchors.centerIn: parent; name: "lock"; size: parent.height * 0.36; color: Theme.inkFaint }
      }
      UnlockEffect { objectName: "unlock"; onEnded: seat.opens = false }
    }
  }

  Touch { id: tack; sound: "PopPin" }
  ThingIcon {
    id: magnet
    property real swing: 0
    objectName: "dragged"
    visible: party.from >= 0 || landing.running
    z: 1
    width: party.cell
    height: party.cell
    scale: party.from >= 0 ? 1.12 : 1
    rotation: party.from >= 0 ? swing : 0
    Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
    Behavior on rotation { SmoothedAnimation { velocity: 90 } }
    ParallelAnimation {
      id: landing
      property int goal: 0
      NumberAnimation {
        target: magnet; property: "x"; to: party.across(landing.goal); duration: Theme.brisk; easing.type: Theme.settle
      }
      NumberAnimation {
        target: magnet; property: "y"; to: party.down(landing.goal); duration: Theme.brisk; easing.type: Theme.settle
      }
    }
  }
}
