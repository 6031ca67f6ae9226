import QtQuick
import Game
import "../../game_ui/kit"

// Action or passive points: one diamond each, which pops when it is filled.
Row {
  id: pips
  property int current
  property int most
  property real side: Theme.gapM
  property color full: Theme.azure
  spacing: Math.min(side * 0.35, (width - Math.max(1, most) * side) / Math.max(1, most - 1))
  height: side * 1.2

  Repeater {
    model: Math.min(pips.most, 8)
    Item {
      id: pip
      required property int index
      readonly property bool isFull: index < pips.current
      width: pips.side
      height: pips.side * 1.2
      Rectangle {
        anchors.centerIn: parent
        width: pips.side * 0.78
        height: width
        radius: width * 0.18
        rotation: 45
        color: Theme.line
        border { width: 2; color: Theme.phone }
        Rectangle {
          anchors.fill: parent
          anchors.margins: Theme.lineWidth
          radius: parent.radius
          color: pips.full
          scale: pip.isFull ? 1 : 0
          Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: pip.isFull ? Theme.spring : Theme.settle } }
        }
      }
      onIsFullChanged: if (isFull) flash.restart()
      Rectangle {
        anchors.centerIn: parent
        width: pips.side
        height: width
        radius: width / 2
        color: Theme.paper
        opacity: 0
        NumberAnimation on opacity { id: flash; running: false; from: 0.9; to: 0; duration: Theme.slow }
      }
    }
  }
}
