import QtQuick
import Game

// Reaches beyond its layer, which may leave the edges of the screen free.
Veil {
  objectName: "backdrop"
  property alias color: shade.color
  anchors { fill: parent; margins: -Theme.stageWidth }
  Rectangle { id: shade; anchors.fill: parent; color: Theme.backdrop }
}
