import QtQuick
import Game

// A page of the player's phone, which slides in from below. A touch beside the phone puts it away. Where the phone is in
// the player's hand already, only the screen changes: the new page grows out of what was touched.
Item {
  id: phone
  property string title
  property string clock
  property bool canBack: true
  property bool canClose: true
  property bool bare: false       // without a title: what is shown has the whole screen below the clock
  property color wallpaper: Theme.paper
  property color wallpaperTo: Theme.paperTo
  property color ink: Theme.inkSoft
  property bool isHome: false     // the phone's own screen, on which the others lie
  signal back()
  signal closed()
  default property alias content: inside.data
  readonly property alias device: device

  readonly property string arrival: "device"
  property bool dims: true    // until it shares the backdrop of its layer
  property bool follows: false
  property real grown: 0
  function grow(x, above) {
    let touched = device.mapFromItem(phone, x, phone.height - above)
    zoom.origin.x = isHome ? screen.width / 2 : touched.x - screen.x
    zoom.origin.y = isHome ? screen.height / 2 : touched.y - screen.y
    growing.restart()
  }
  NumberAnimation {
    id: growing
    target: phone
    property: "grown"
    from: 0
    to: 1
    duration: Theme.calm
    easing.type: Theme.settle
    onFinished: phone.follows = false
  }
  anchors.fill: parent

  Touch {
    objectName: "BackGroundCloseButton"
    sound: ""
    anchors.fill: parent
    onClicked: phone.closed()
    Rectangle { anchors.fill: parent; visible: phone.dims; color: Theme.backdrop }
  }
  Box {
    id: device
    objectName: "device"
    anchors.horizontalCenter: parent.horizontalCenter
    y: (phone.height - height) / 2
    width: Theme.phoneWidth
    height: phone.height - 2 * Theme.gapL
    radius: Theme.phoneRadius
    color: phone.follows ? Theme.transparent : Theme.phone
    colorTo: phone.follows ? Theme.transparent : Theme.phoneTo
    shine: phone.follows ? 0 : 0.3
    lift: phone.follows ? 0 : Theme.liftWindow
    shadow: Theme.shade
    Touch { anchors.fill: parent }

    Box {
      id: screen
      anchors { fill: parent; margins: Theme.gapM }
      radius: Theme.phoneRadius - Theme.gapM
      color: phone.wallpaper
      colorTo: phone.wallpaperTo
      opacity: phone.follows ? Math.min(1, 3 * phone.grown) : 1
      readonly property real least: phone.isHome ? 0.9 : 0.15
      transform: Scale {
        id: zoom
        xScale: phone.follows ? screen.least + (1 - screen.least) * phone.grown : 1
        yScale: xScale
      }
      Box {
        id: head
        width: parent.width
        height: phone.bare ? Theme.touchSmall : Theme.touchSmall / 2 + Theme.touch
        radius: parent.radius
        round: Box.Top
        color: phone.bare ? Theme.transparent : Theme.header
        colorTo: phone.bare ? Theme.transparent : Theme.headerTo
        Label {
          x: Theme.radiusXL
          y: Theme.gapS
          text: phone.clock
          size: Theme.sizeNote
          weight: Theme.bold
          color: phone.ink
        }
        Icon {
          anchors { right: parent.right; rightMargin: Theme.radiusXL }
          y: Theme.gapS + Theme.gapXS
          name: "battery"
          size: Theme.sizeNote
          color: phone.ink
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
          visible: phone.canBack && !phone.bare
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
          visible: !phone.bare
          text: phone.title
          size: Theme.sizeLarge
          weight: Theme.heavy
          color: Theme.ink
        }
        IconButton {
          objectName: "CloseButton"
          isWayBack: !phone.canBack || phone.bare
          anchors { right: parent.right; bottom: parent.bottom; rightMargin: Theme.gapL; bottomMargin: Theme.gapS }
          visible: phone.canClose && !phone.bare
          icon: "close"
          onClicked: phone.closed()
        }
      }
      Item { id: inside; anchors { fill: parent; margins: Theme.gapL; topMargin: head.height + (phone.bare ? 0 : Theme.gapM) } }
    }
  }
}
