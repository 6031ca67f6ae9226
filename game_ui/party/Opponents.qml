import QtQuick
import Game
import "../kit"

// The team that the party meets, at the top of a board: how strong it is, and who plays.
//
//   Opponents { party: vm.Enemies; onPicked: slot => act("OpenEnemyDetail", slot); onStrengthPicked: act("OpenEnemyBuffDetail") }
Column {
  id: opponents
  property var party
  signal picked(int slot)
  signal strengthPicked()

  width: parent.width
  spacing: Theme.gapM
  visible: !!party
  Strength {
    objectName: "enemyStrength"
    anchors.horizontalCenter: parent.horizontalCenter
    party: opponents.party
    onClicked: opponents.strengthPicked()
  }
  EnemySlots {
    anchors.horizontalCenter: parent.horizontalCenter
    columns: 3
    cell: 124
    slots: opponents.party?.Slots ?? []
    onPicked: slot => opponents.picked(slot)
  }
}
