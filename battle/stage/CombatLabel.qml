import QtQuick
import Game
import "../../game_ui/kit"

// A number or a word of the battle. How much it matters can be seen before it is read.
Label {
  id: root
  property string look: "normal"
  align: Label.Center
  weight: Theme.heavy
  lineHeight: 0.95
  color: Theme.combat[look].face
  outline: Theme.combat[look].edge
  outlineWidth: 0.11
}
