import QtQuick

Burst {
  id: damage
  property string text    // no aliases: on rare occasions Qt 6.4 never ends resolving them here
  property real size: 28
  property string look: "normal"
  isLarge: look === "critical"

  CombatLabel { anchors.centerIn: parent; text: damage.text; size: damage.size; look: damage.look }
}
