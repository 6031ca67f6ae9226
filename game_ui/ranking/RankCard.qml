import QtQuick
import Game
import "../icons"
import "../kit"
import "../trophy"

// A place in a ranking. The player's own stands out.
Card {
  id: card
  property var place
  readonly property bool isWide: width > 900
  height: Theme.touchLarge + Theme.gapL
  paper.color: place.IsOwn ? Theme.tones.primary.pale : place.Rank <= 3 ? Theme.tones.warm.pale : Theme.paper
  paper.colorTo: place.IsOwn ? Theme.tones.primary.pale : Theme.paper
  paper.borderColor: place.IsOwn ? Theme.azure : Theme.line
  Box {    // here you are
    anchors.fill: parent
    visible: card.place.IsOwn
    radius: Theme.radiusM
    color: Qt.alpha(Theme.azure, 0.25)
    opacity: 0
    SequentialAnimation on opacity {
      running: card.place.IsOwn
      loops: 2
      PauseAnimation { duration: Theme.calm }
      NumberAnimation { to: 1; duration: Theme.calm }
      NumberAnimation { to: 0; duration: Theme.slow }
    }
  }

  RankMedal { id: medal; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; rank: card.place.Rank }
  ThingIcon {
    id: face
    anchors { left: medal.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    width: Theme.touchLarge - Theme.gapM
    height: width
    icon: card.place.Icon
  }
  Column {
    anchors { left: face.right; right: title.active ? title.left : score.left; leftMargin: Theme.gapL; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapXS
    Label { objectName: "playerName"; width: parent.width; text: card.place.PlayerName; size: Theme.sizeText; weight: Theme.heavy; overflow: Label.Marquee }
    Label { visible: text !== ""; text: card.place.PlayerLevel && "ランク " + card.place.PlayerLevel; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
  }
  Loader {
    id: title
    active: card.isWide && !!card.place.Trophy && card.place.Trophy.EmptyType === "None"
    anchors { right: score.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    sourceComponent: Trophy { width: 300; trophy: card.place.Trophy; interactable: false }
  }
  Column {
    id: score
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    width: Math.min(card.place.Note ? 340 : 240, card.width * 0.34)
    Label { width: parent.width; align: Label.Right; text: card.place.ScoreHead; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    Label { objectName: "score"; width: parent.width; align: Label.Right; text: card.place.Score; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.inkBlue }
    Label { visible: text !== ""; width: parent.width; align: Label.Right; text: card.place.Note; size: Theme.sizeNote; weight: Theme.bold; color: Theme.tones.accent.deep }
  }
}
