import QtQuick

Burst {
  property alias text: label.text
  property alias size: label.size
  property alias look: label.look
  isLarge: look === "critical"

  CombatLabel { id: label; anchors.centerIn: parent }
}
