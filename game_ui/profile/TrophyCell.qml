import QtQuick
import Game
import "../kit"
import "../trophy"

// A title to choose, or the wish to have none.
Card {
  id: cell
  property var title
  readonly property bool isRelease: title.IsReleaseButton
  selected: title.Selected
  badge: title.New || title.HasNewRankTrophy ? "•" : ""
  paper.visible: false
  corner: height / 2

  Trophy {
    visible: !cell.isRelease
    anchors.fill: parent
    trophy: cell.title.Args
    interactable: false
  }
  Box {
    visible: cell.isRelease
    anchors { fill: parent; margins: Theme.gapXS }
    radius: Theme.roundEnds
    color: Theme.paper
    border: Theme.lineWidth
    borderColor: Theme.line
    Row {
      anchors.centerIn: parent
      spacing: Theme.gapM
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "block"; size: Theme.sizeLarge; color: Theme.inkSoft }
      Label { text: "称号をはずす"; weight: Theme.bold; color: Theme.inkSoft }
    }
  }
}
