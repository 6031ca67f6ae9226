import QtQuick
import Game

Item {
  anchors.fill: parent
  Touch { objectName: "near"; width: 200; height: 100; Rectangle { anchors.fill: parent; color: "tomato" } }
  Touch { objectName: "far"; width: 200; height: 100; Rectangle { anchors.fill: parent; color: "seagreen" } }
  Grid {
    objectName: "floor"
    columns: 10
    Repeater {
      model: 100
      Rectangle { width: 100; height: 100; color: (index + Math.floor(index / 10)) % 2 ? "slateblue" : "lavender" }
    }
  }
}
