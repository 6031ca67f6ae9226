import QtQuick

// Reaches beyond its layer, which may leave the edges of the screen free.
Rectangle {
  objectName: "backdrop"
  anchors { fill: parent; margins: -Theme.stageWidth }
  color: Theme.backdrop
}
