import QtQuick
import Game
import "../game_ui/kit"

/// One of the party's memories, as it is shown before the battle.
Picture {
  objectName: "memory"
  width: 260
  height: 260
  radius: Theme.radiusM
}
