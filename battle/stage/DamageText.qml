import QtQuick
import "../../game_ui/kit"

Burst {
  id: damage
  property string text    // no aliases: with them Qt 6.4 once never ended compiling this file
  property real size: Theme.sizeText
  property string look: "normal"
  isLarge: look === "critical"

  CombatLabel { anchors.centerIn: parent; text: damage.text; size: damage.size; look: damage.look }
}
