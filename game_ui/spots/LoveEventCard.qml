import QtQuick
import Game
import "../kit"

// A student on a poster, with the names of her style and her own. She can come alive there, as a `figure`.
Item {
  id: poster
  property var card
  property string figure
  property string trigger
  implicitWidth: 330
  implicitHeight: 586
  Box { anchors.fill: parent; radius: Theme.radiusM; color: Theme.tones.primary.pale; colorTo: Theme.skyBottom }
  Illustration {
    anchors.centerIn: parent
    scale: poster.height / height
    shape: "360x640"
    radius: Theme.radiusM
    key: poster.figure ? "" : poster.card?.Picture ?? ""
  }
  Item {
    anchors { left: parent.left; right: parent.right; top: parent.top; bottom: band.top }
    clip: true
    visible: poster.figure
    Figure {
      objectName: "friend"
      x: parent.width / 2
      y: 1370 * scale
      scale: 0.7 * poster.height / 586
      key: poster.figure
      trigger: poster.trigger
    }
  }
  Box {
    id: band
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    height: names.height + 2 * Theme.gapM
    radius: Theme.radiusM
    round: Box.Bottom
    color: Theme.paper
    Column {
      id: names
      anchors { left: parent.left; right: parent.right; margins: Theme.gapM; verticalCenter: parent.verticalCenter }
      Label { objectName: "nameText"; width: parent.width; height: Theme.sizeText; align: Label.Center; text: poster.card?.Name ?? ""; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft; overflow: Label.Marquee }
      Label { objectName: "baseNameText"; width: parent.width; height: Theme.sizeTitle; align: Label.Center; text: poster.card?.BaseName ?? ""; weight: Theme.heavy; color: Theme.ink; overflow: Label.Marquee }
    }
  }
}
