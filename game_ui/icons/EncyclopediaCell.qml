import QtQuick
import Game
import "../kit"

// An enemy of the maze in the encyclopedia, locked until the player has its pilot:
//
//   EncyclopediaCell { picture: row.Picture; hasPilot: row.HasMazeGuaderPilot; onClicked: act("Choose", index) }
Card {
  id: cell
  property alias picture: thumbnail.key
  property bool hasPilot: false
  Picture { id: thumbnail; anchors { fill: parent; margins: Theme.gapXS } radius: Theme.radiusM }
  Box {
    anchors.fill: thumbnail
    visible: !cell.hasPilot
    radius: Theme.radiusM
    color: Theme.modestGrayOut
    Icon { anchors.centerIn: parent; name: "lock"; size: Theme.sizeHeading; color: Theme.inkOnColor }
  }
}
