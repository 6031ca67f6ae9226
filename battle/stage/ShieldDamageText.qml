import QtQuick
import Game
import "../../game_ui/kit"

// What a shield took, beside what went through it.
Burst {
  property alias text: value.text
  property alias shieldText: shieldValue.text
  property alias additionalText: additional.text
  property alias look: value.look
  property alias shield: drawing.key

  CombatLabel { id: additional; look: value.look; size: Theme.sizeTitle; anchors { horizontalCenter: parent.horizontalCenter; bottom: row.top } }
  Row {
    id: row
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture { id: drawing; width: 76; height: 76; anchors.verticalCenter: parent.verticalCenter }
    CombatLabel { id: shieldValue; look: value.look; size: Theme.sizeHeading; anchors.verticalCenter: parent.verticalCenter }
  }
  CombatLabel { id: value; size: Theme.sizeDisplay; anchors { horizontalCenter: parent.horizontalCenter; top: row.bottom } }
}
