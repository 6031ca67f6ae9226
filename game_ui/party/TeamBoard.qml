import QtQuick
import Game
import "../kit"

// The whiteboard on which a team is planned, as before a match: those whom it meets stand above the middle line.
Box {
  id: board
  property bool hasOpponents: true
  property real middle: height * 0.42
  default property alias content: inside.data

  color: Theme.metal
  colorTo: Theme.metalTo
  radius: Theme.radiusL
  lift: Theme.liftPanel
  shadow: Theme.shade

  Touch { anchors.fill: parent }
  Box {
    id: field
    anchors { fill: parent; margins: Theme.gapM }
    radius: Theme.radiusM
    color: Theme.paper
    colorTo: Theme.tones.primary.pale
    clip: true

    Box {
      visible: board.hasOpponents
      width: parent.width
      height: board.middle
      color: Theme.tones.danger.pale
      colorTo: Theme.paper
    }
    Box {    // the lines of the field
      visible: board.hasOpponents
      y: board.middle - height / 2
      width: parent.width
      height: Theme.edge
      color: Theme.tones.primary.pale
    }
    Box {
      visible: board.hasOpponents
      anchors.horizontalCenter: parent.horizontalCenter
      y: board.middle - height / 2
      width: Theme.tile
      height: width
      radius: Theme.roundEnds
      color: Theme.transparent
      border: Theme.edge
      borderColor: Theme.tones.primary.pale
    }
  }
  Item { id: inside; anchors { fill: parent; margins: Theme.gapXL } }
}
