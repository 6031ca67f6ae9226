import QtQuick
import Game

/// The scene of a battle: the world, the glass over it, and what takes the whole screen for a moment.
Item {
  anchors.fill: parent
  Touch { anchors.fill: parent; onClicked: act("RiseUserClickedEvent") }
  Item { objectName: "world"; anchors.fill: parent }
  Item { objectName: "glass"; anchors.fill: parent }
  Item { objectName: "overlay"; anchors.fill: parent }
}
