import QtQuick
import Game

// The layers in which everything on the screen stands, from back to front. The numbers are their drawing orders.
Item {
  id: root
  objectName: "layers"
  property string component: "Layout"
  anchors.fill: parent

  // From 0 to 10: how far everything on the screen is out of focus.
  property real softFocus: 0
  layer.enabled: softFocus > 0
  layer.effect: Filter { blur: 4 * root.softFocus }

  component Layer: Item { anchors.fill: parent }

  component Panel: Item {
    id: panel
    property string component: "BackgroundPanel"
    property real aside: 0    // how far its middle stands right of the screen's, if it is wide enough
    property real tremor: 0   // how far it may shake: it is larger by that, so that nobody sees its edge
    objectName: "panel"
    anchors.fill: parent
    opacity: 0
    layer.enabled: opacity > 0 && opacity < 1  // it fades as one picture
    layer.effect: Filter {}
    Item {
      anchors.fill: parent
      scale: 1 + 2 * panel.tremor / Math.max(1, height)
      Behavior on scale { id: growth; enabled: growth.targetValue === 1; NumberAnimation { duration: 200 } }  // it shrinks slowly, and grows at once
      Rectangle { objectName: "color"; anchors.fill: parent; visible: false }
      Picture {
        objectName: "image"
        // One that is larger than the screen keeps its size, so that the view can move over it.
        readonly property bool isLarger: implicitWidth > 1920 || implicitHeight > 1080
        readonly property real cover: isLarger ? Math.max(1, parent.width / implicitWidth, parent.height / implicitHeight) : 0
        anchors.centerIn: parent
        width: isLarger ? implicitWidth * cover : parent.width
        height: isLarger ? implicitHeight * cover : parent.height
        fillMode: Picture.Crop
        center: Qt.point(0.5 - panel.aside / Math.max(1, width, height * implicitWidth / Math.max(1, implicitHeight)), 0.5)
      }
      Video { objectName: "video"; anchors.fill: parent }
      Item { objectName: "holder"; anchors.fill: parent }
    }
  }
  Item {
    objectName: "background"
    property string component: "Background"
    anchors.fill: parent
    z: 0
    Rectangle { objectName: "daylight"; anchors.fill: parent }  // behind screens without a picture of their own
    Panel {}
    Panel {}
  }
  Layer { objectName: "scenes"; z: 9 }
  Layer { objectName: "foreground"; z: 10 }
  Layer { objectName: "persistentComponents"; z: 11 }
  Layer { objectName: "guide"; z: 17 }
  Item {
    property string component: "Camera"
    anchors.fill: parent
    z: 19.5
    Touch {
      id: cover
      objectName: "loadingFade"
      anchors.fill: parent
      layer.enabled: opacity < 1  // it fades as one picture
      layer.effect: Filter {}
    }
  }
  Layer { objectName: "overlayIncludingOutsideSafeArea"; z: 20 }
  Layer { objectName: "overlay"; z: 20 }
  Layer { objectName: "notices"; z: 101 }
  Layer { objectName: "click"; z: 102 }
  Layer { objectName: "system"; z: 103 }
  Layer { objectName: "emergency"; z: 103.5 }
  // One sign for all waits, so that it goes on while one follows another.
  Item {
    objectName: "loading"
    property bool isAsked: false
    anchors.fill: parent
    z: 104
    visible: isAsked || cover.visible
    opacity: isAsked ? 1 : cover.opacity
  }
}
