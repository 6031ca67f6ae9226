import QtQuick
import Game

// A page of the player's phone, which slides in from below.
Item {
  id: phone
  property string title
  property string clock
  property bool canBack: true
  signal back()
  default property alias content: inside.data
  readonly property alias device: device

  readonly property string arrival: "device"
  anchors.fill: parent

  Box {
    id: device
    objectName: "device"
    anchors.horizontalCenter: parent.horizontalCenter
    y: (phone.height - height) / 2
    width: Theme.phoneWidth
    height: phone.height - 2 * Theme.gapL
    radius: Theme.phoneRadius
    color: Theme.phone
    colorTo: Theme.phoneTo
    shine: 0.3
    lift: Theme.liftWindow
    shadow: Theme.shade
    Touch { anchors.fill: parent }

    Box {
      id: screen
      anchors { fill: parent; margins: Theme.gapM }
      radius: Theme.phoneRadius - Theme.gapM
      color: Theme.paper
      colorTo: Theme.paperTo
      Box {
        id: head
        width: parent.width
        height: Theme.touchSmall / 2 + Theme.touch
        radius: parent.radius
        round: Box.Top
        color: Theme.header
        colorTo: Theme.headerTo
        Label {
          x: Theme.radiusXL
          y: Theme.gapS
          text: phone.clock
          size: Theme.sizeNote
          weight: Theme.bold
          color: Theme.inkSoft
        }
        Box {
          anchors.horizontalCenter: parent.horizontalCenter
          y: Theme.gapM - Theme.gapXS
          width: Theme.touchLarge * 1.4
          height: Theme.gapL
          radius: Theme.roundEnds
          color: Theme.phone
        }
        IconButton {
          objectName: "BackButton"
          isWayBack: true
          x: Theme.gapL
          anchors { bottom: parent.bottom; bottomMargin: Theme.gapS }
          visible: phone.canBack
          icon: "left"
          onClicked: phone.back()
        }
        Label {
          anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: Theme.gapM + Theme.gapXS
          }
          width: Math.min(implicitWidth, parent.width - 2 * Theme.touchLarge)
          text: phone.title
          size: Theme.sizeLarge
          weight: Theme.heavy
          color: Theme.ink
        }
      }
      Item { id: inside; anchors { fill: parent; margins: Theme.gapL; topMargin: head.height + Theme.gapM } }
    }
  }
}
