import QtQuick
import Game

// Two sheets of paper that close over the screen with the school's sign between them. Code drives it: `curtain.h`.
Item {
  id: curtain
  property string component: "Curtain"
  property real closed: 0        // from 0 to 1
  property bool diagonal: false
  property string text           // what follows, if that shall be read
  readonly property real sign: Math.max(0, 4 * closed - 3)

  anchors.fill: parent
  visible: closed > 0
  clip: true
  Touch { anchors.fill: parent }

  component Sheet: Box {
    id: sheet
    property int side: -1
    width: parent.width / 2 + Theme.gapXXL
    height: parent.height
    x: parent.width / 2 + (side < 0 ? -width + (width + Theme.gapXXL) * (curtain.closed - 1)
                                    : (width + Theme.gapXXL) * (1 - curtain.closed))
    color: side < 0 ? Theme.skyBottom : Theme.paper
    colorTo: side < 0 ? Theme.skyTop : Theme.header
    lift: Theme.liftWindow
    shadow: Theme.shade
    clip: true
    Repeater {
      model: 18
      Rectangle {
        required property int index
        y: (index + 1) * Theme.touch
        width: sheet.width
        height: Theme.lineWidth
        color: Theme.line
        opacity: 0.6
      }
    }
    Rectangle {
      x: sheet.side < 0 ? sheet.width - Theme.gapM : Theme.gapM - width
      width: Theme.edge
      height: sheet.height
      color: Theme.azure
      opacity: 0.35
    }
  }
  Item {
    readonly property real reach: curtain.diagonal ? 1.5 : 1
    anchors.centerIn: parent
    width: curtain.width * reach
    height: curtain.height * reach * (curtain.diagonal ? 1.6 : 1)
    rotation: curtain.diagonal ? 24 : 0
    Sheet { side: -1 }
    Sheet { side: 1 }
  }

  Column {
    anchors { centerIn: parent; verticalCenterOffset: curtain.diagonal ? -Theme.touch : 0 }
    spacing: Theme.gapL
    opacity: curtain.sign
    scale: 0.8 + 0.2 * curtain.sign
    Coin {
      anchors.horizontalCenter: parent.horizontalCenter
      width: 220
      border: Theme.gapS
      borderColor: Theme.paper
      lift: Theme.liftPanel
      shadow: Theme.shade
      icon: "school"
    }
    Label {
      anchors.horizontalCenter: parent.horizontalCenter
      visible: text
      text: curtain.text
      size: Theme.sizeHeading
      weight: Theme.heavy
      color: Theme.ink
    }
  }
}
