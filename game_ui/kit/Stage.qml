import QtQuick

// Free placement for maps, battles and shows: 1920 by 1080 units in the middle of the screen, whatever its shape.
Item {
  id: stage
  default property alias content: area.data
  readonly property alias area: area
  anchors.fill: parent
  Item { id: area; anchors.centerIn: parent; width: Theme.stageWidth; height: Theme.stageHeight }
}
