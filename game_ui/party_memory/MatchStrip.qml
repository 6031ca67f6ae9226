import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"

// The own party and whom it meets, face to face on one strip of the whiteboard.
//
//   MatchStrip { party: vm.Party; enemies: vm.Enemies; onBuffPicked: act("OpenBuffDetail") }
Box {
  id: strip
  property var party
  property var enemies
  property real cell: 94
  signal buffPicked()
  signal enemyBuffPicked()
  default property alias content: rest.data

  implicitHeight: cell + 2 * Theme.gapM
  color: Theme.metal
  colorTo: Theme.metalTo
  radius: Theme.radiusL
  lift: Theme.liftPanel
  shadow: Theme.shade

  Box {
    anchors { fill: parent; margins: Theme.gapS }
    radius: Theme.radiusM
    across: true
    color: Theme.tones.primary.pale
    colorTo: strip.enemies ? Theme.tones.danger.pale : Theme.paper
  }
  Row {
    id: own
    x: Theme.gapL
    anchors.verticalCenter: parent.verticalCenter
    spacing: Theme.gapS
    Repeater {
      model: strip.party.Slots
      ThingIcon {
        required property var row
        objectName: "member"
        width: strip.cell
        height: width
        icon: row.Icon
        opacity: row.IsFaint ? 0.4 : 1
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }
      }
    }
    Strength {
      objectName: "strength"
      anchors.verticalCenter: parent.verticalCenter
      party: strip.party
      onClicked: strip.buffPicked()
    }
  }
  Row {
    id: rest
    anchors { left: own.right; leftMargin: Theme.gapL; right: parent.right; rightMargin: Theme.gapL }
    anchors.verticalCenter: parent.verticalCenter
    visible: !strip.enemies
  }
  Row {
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    visible: !!strip.enemies
    spacing: Theme.gapS
    Strength {
      objectName: "enemyStrength"
      anchors.verticalCenter: parent.verticalCenter
      party: strip.enemies
      onClicked: strip.enemyBuffPicked()
    }
    EnemySlots { columns: 6; cell: strip.cell * 0.8; gap: Theme.gapXS; slots: strip.enemies?.Slots ?? [] }
  }
}
