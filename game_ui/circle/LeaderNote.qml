import QtQuick
import Game
import "../kit"

// What the leader has to say to the circle, on a note that is pinned to the board.
Box {
  default property alias content: words.data

  radius: Theme.radiusS
  color: Theme.tones.warm.pale
  lift: Theme.liftLow
  shadow: Theme.shade
  rotation: -0.6
  Icon {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
    name: "tack"
    size: Theme.sizeTitle
    color: Theme.tones.danger.top
  }
  Label { x: Theme.gapL; y: Theme.gapM; text: "リーダーから"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.tones.warm.deep }
  Item { id: words; anchors { fill: parent; margins: Theme.gapL; topMargin: Theme.gapXXL; bottomMargin: Theme.gapM } }
}
