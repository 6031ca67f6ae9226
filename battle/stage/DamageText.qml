import QtQuick
import "../../game_ui/kit"

Burst {
  id: damage
  property string text
  property real size: Theme.sizeText
  property string look: "normal"
  isLarge: look === "critical"

  CombatLabel { anchors.centerIn: parent; text: damage.text; size: damage.size; look: damage.look }
}
