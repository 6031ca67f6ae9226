import QtQuick
import Game
import "../kit"

// Whoever leads a ranking, on the cover of it.
Card {
  id: card
  property var leader
  badge: leader.HasBadge ? "!" : ""

  // On a wide cover her picture stands beside the words, elsewhere between them.
  readonly property bool isWide: width > 1.7 * height
  readonly property bool isLarge: isWide && height > 2 * Theme.touchLarge
  Picture {
    x: Theme.gapXS
    y: Theme.gapXS
    width: card.isWide ? height : parent.width - 2 * x
    height: parent.height - 2 * y - (card.isWide ? 0 : name.height)
    key: card.leader.Illust
    fillMode: Picture.Crop
    center: Qt.point(0.5, card.isWide ? 0.5 : 0.56)
    radius: Theme.radiusM
    grey: card.leader.HasRecord ? 0 : 1
    opacity: card.leader.HasRecord ? 1 : 0.3
  }
  Tag {
    id: head
    x: card.isWide ? card.height + Theme.gapM : Theme.gapS
    y: card.isWide ? (card.height - height - Theme.gapS - name.height) / 2 : Theme.gapS
    visible: text !== ""
    strong: true
    text: card.leader.HeadText
  }
  Item {
    id: name
    anchors { left: card.isWide ? head.left : parent.left; leftMargin: card.isWide ? 0 : Theme.gapS; right: parent.right; rightMargin: Theme.gapS }
    y: card.isWide ? head.y + head.height + Theme.gapS : card.height - height
    height: card.isLarge ? Theme.touchSmall : Theme.sizeHeading
    Icon { id: crown; visible: card.leader.HasRecord; anchors.verticalCenter: parent.verticalCenter; name: "crown"; size: who.size; color: Theme.gold.bottom }
    Label {
      id: who
      objectName: "playerName"
      anchors { left: card.leader.HasRecord ? crown.right : parent.left; right: parent.right; leftMargin: card.leader.HasRecord ? Theme.gapS : 0; verticalCenter: parent.verticalCenter }
      text: card.leader.HasRecord ? card.leader.PlayerName || "--" : card.leader.IsLost ? "--" : "集計中"
      size: card.isLarge ? Theme.sizeTitle : Theme.sizeSmall
      weight: Theme.bold
      color: card.leader.HasRecord ? Theme.ink : Theme.inkSoft
      overflow: Label.Marquee
    }
  }
}
