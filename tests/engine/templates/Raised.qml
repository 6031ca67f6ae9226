import QtQuick
import Game

Item {
  width: 1920; height: 1080
  Item {
    objectName: "window"
    x: 100; y: 100; width: 400; height: 300; scale: 0.5; opacity: 0.5
    transformOrigin: Item.TopLeft
    Raised {
      x: 40; y: 60; width: 100; height: 80; order: 21
      Touch { objectName: "star"; anchors.fill: parent; Rectangle { anchors.fill: parent; color: "red" } }
    }
  }
  Touch { objectName: "cover"; anchors.fill: parent; z: 20 }
}
