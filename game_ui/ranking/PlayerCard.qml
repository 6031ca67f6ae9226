import QtQuick
import Game
import "../kit"

// Whoever leads a ranking, on the cover of it.
Card {
  id: card
  property var leader
  badge: leader.HasBadge ? "!" : ""

  // On a wide cover her picture stands beside the words.
  readonly property bool isWide: width > 1.7 * height
  readonly property real words: isWide ? height : 0
  Picture {
    id: picture
    x: Theme.gapXS
    y: Theme.gapXS
    width: card.isWide ? height : parent.width - 2 * x
    height: parent.height - 2 * y
    key: card.leader.Illust
    fillMode: Picture.Crop
    center: Qt.point(0.5, card.isWide ? 0.5 : 0.66)
    radius: Theme.radiusM
    grey: card.leader.HasRecord ? 0 : 1
    opacity: card.leader.HasRecord ? 1 : 0.3
  }
  Tag { x: card.words + Theme.gapS; y: Theme.gapS + (card.isWide ? Theme.gapM : 0); visible: text !== ""; strong: true; text: card.leader.HeadText }
  Box {
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapS; leftMargin: card.words + Theme.gapXS; bottomMargin: Theme.gapS + (card.isWide ? Theme.gapM : 0) }
    height: Theme.sizeHeading
    radius: Theme.radiusS
    color: Theme.glass
    Icon { id: crown; visible: card.leader.HasRecord; x: Theme.gapXS; anchors.verticalCenter: parent.verticalCenter; name: "crown"; size: Theme.sizeSmall; color: Theme.gold.bottom }
    Label {
      objectName: "playerName"
      anchors { left: card.leader.HasRecord ? crown.right : parent.left; right: parent.right; margins: Theme.gapS; verticalCenter: parent.verticalCenter }
      text: card.leader.HasRecord ? card.leader.PlayerName || "--" : "集計中"
      size: Theme.sizeSmall
      weight: Theme.bold
      color: card.leader.HasRecord ? Theme.ink : Theme.inkSoft
      overflow: Label.Marquee
    }
  }
}
