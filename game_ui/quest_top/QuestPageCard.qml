import QtQuick
import Game
import "../kit"

// A door in the hall of quests: what waits behind it, how far the player is, and whether it is open.
Card {
  id: door
  property var page
  property string tone: "primary"
  property bool isWide: false
  signal explained()
  readonly property bool isClosed: !!(page.LockMessage || page.Cover)
  readonly property var look: Theme.tones[isClosed ? "off" : tone]
  readonly property color way: Qt.lighter(look.top, 1.35)
  longPress: 0.5
  badge: page.HasBadge && !isClosed ? "!" : ""
  onLongPressed: explained()

  Box {
    anchors { fill: parent; margins: Theme.gapS; rightMargin: door.isWide ? place.width - Theme.gapS : Theme.gapS }
    radius: Theme.radiusS
    across: door.isWide
    color: door.look.pale
    colorTo: door.isWide ? door.way : Theme.paper
  }
  Picture {
    id: place
    visible: door.isWide
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom; margins: Theme.gapS }
    width: height * 16 / 9
    key: door.page.Picture
    fillMode: Picture.Crop
    radius: Theme.radiusS
  }
  Box {    // the door's colour runs into it
    visible: door.isWide
    anchors { left: place.left; leftMargin: -1; top: place.top; bottom: place.bottom }
    width: Theme.touchLarge
    across: true
    color: door.way
    colorTo: Qt.alpha(door.way, 0)
  }
  Icon {
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
    visible: !door.isWide
    name: door.page.Icon
    size: door.height * 0.48
    color: door.look.top
    opacity: door.isClosed ? 1 : 0.45
    rotation: -10
  }
  Column {
    anchors { left: parent.left; right: parent.right; margins: Theme.gapL }
    y: door.isWide ? (parent.height - height) / 2 : Theme.gapL
    spacing: Theme.gapS
    Icon { visible: door.isWide; name: door.page.Icon; size: Theme.sizeDisplay; color: door.look.bottom }
    Label {
      objectName: "pageName"
      width: door.isWide ? parent.width / 2 : parent.width
      wrap: true
      align: Label.Left
      text: door.page.Text
      size: door.isWide ? Theme.sizeHeading : Theme.sizeLarge
      weight: Theme.heavy
      color: door.isClosed ? Theme.inkSoft : Theme.ink
    }
    Label {
      objectName: "progressText"
      visible: text !== ""
      width: door.isWide ? parent.width / 2 : parent.width
      wrap: true
      align: Label.Left
      text: door.page.ProgressText
      size: door.isWide ? Theme.sizeLarge : Theme.sizeSmall
      weight: Theme.bold
      color: Theme.inkSoft
    }
  }
  Tag {
    visible: !!door.page.Note
    anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapL }
    strong: true
    tone: "accent"
    text: door.page.Note
  }
  Row {
    visible: door.isClosed
    anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapL }
    spacing: Theme.gapS
    Icon { anchors.verticalCenter: parent.verticalCenter; visible: !!door.page.LockMessage; name: "lock"; size: Theme.sizeTitle; color: Theme.inkSoft }
    Tag { anchors.verticalCenter: parent.verticalCenter; visible: !!door.page.Cover; text: door.page.Cover; tone: "plain" }
  }
  UnlockEffect { objectName: "unlock" }
}
