import QtQuick
import Game
import "../kit"
import "../icons"

// Whom the party meets. On a board with two rows they face it: their front row stands below.
//
//   EnemySlots { enemies: vm.Enemies; columns: 3; onPicked: slot => act("OpenEnemyDetail", slot) }
Item {
  id: enemies
  property alias slots: places.model
  property int columns: 6
  property real cell: Theme.card
  property real gap: Theme.gapM
  signal picked(int slot)
  readonly property int lines: Math.ceil(places.count / columns)

  implicitWidth: columns * (cell + gap) - gap
  implicitHeight: Math.max(0, lines * (cell + gap) - gap)

  Repeater {
    id: places
    IconCard {
      required property int index
      required property var row
      objectName: "enemy"
      x: index % enemies.columns * (enemies.cell + enemies.gap)
      y: (enemies.lines - 1 - Math.floor(index / enemies.columns)) * (enemies.cell + enemies.gap)
      width: enemies.cell
      height: enemies.cell
      icon: row.Icon
      opacity: row.EnemyMasterId ? 1 : 0.6    // nobody stands there
      onClicked: enemies.picked(index)
    }
  }
}
