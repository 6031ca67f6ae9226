import QtQuick
import Game
import "../../game_ui/kit"

// What a shield took, beside what went through it.
Burst {
  id: damage
  property string text
  property string shieldText
  property string additionalText
  property string look: "normal"
  property string shield

  CombatLabel { text: damage.additionalText; look: damage.look; size: Theme.sizeTitle; anchors { horizontalCenter: parent.horizontalCenter; bottom: row.top } }
  Row {
    id: row
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture { key: damage.shield; width: 76; height: 76; anchors.verticalCenter: parent.verticalCenter }
    CombatLabel { text: damage.shieldText; look: damage.look; size: Theme.sizeHeading; anchors.verticalCenter: parent.verticalCenter }
  }
  CombatLabel { text: damage.text; look: damage.look; size: Theme.sizeDisplay; anchors { horizontalCenter: parent.horizontalCenter; top: row.bottom } }
}
