import QtQuick
import Game
import "../icons"
import "../kit"

// What a step asks for: icons with "required" over "/owned" beside them. Many take several lines, where there is a width.
Flow {
  id: row
  property var costs
  property real side: 84
  property int size: Theme.sizeSmall
  spacing: Theme.gapM
  Repeater {
    model: row.costs
    Row {
      required property var modelData
      spacing: Theme.gapS
      ThingIcon { width: row.side; height: row.side; icon: modelData.Icon; surroundings: row.scale }
      Label { anchors.verticalCenter: parent.verticalCenter; visible: text; text: modelData.Count; size: row.size; weight: Theme.bold; lineHeight: 1.1 }
    }
  }
}
