import QtQuick
import Game
import "../kit"

// An app on the phone's screen, with its name below. One that is closed has a lock, which springs open in its time.
Touch {
  id: tile
  required property var row
  required property int index
  readonly property var look: Theme.tones[row.Tone]
  objectName: "feature"
  implicitHeight: face.height + Theme.sizeNote * 2 + Theme.gapM

  Box {
    id: face
    anchors.horizontalCenter: parent.horizontalCenter
    width: Theme.touchLarge + Theme.gapM
    height: width
    radius: Theme.radiusL
    color: tile.look.top
    colorTo: tile.look.bottom
    shine: 0.45
    lift: tile.hovered ? Theme.liftCard : Theme.liftLow
    shadow: tile.look.glow
    scale: tile.pressed ? 0.92 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }
    Icon { anchors.centerIn: parent; name: tile.row.Icon; size: face.width * 0.56; color: Theme.inkOnColor }
    Box {
      visible: tile.row.LockMessage !== ""
      anchors.fill: parent
      radius: face.radius
      color: Theme.cover
      colorTo: Theme.cover
      Icon { anchors.centerIn: parent; visible: !opening.visible; name: "lock"; size: Theme.sizeHeading; color: Theme.inkOnColor }
    }
    Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: !tile.row.HasBadge ? "" : tile.row.IsNews ? "•" : "!" }
    UnlockEffect { id: opening; objectName: "unlock" }
  }
  Label {
    anchors { top: face.bottom; topMargin: Theme.gapXS; horizontalCenter: parent.horizontalCenter }
    width: Math.min(implicitWidth, tile.width - Theme.gapS)
    text: tile.row.Text
    size: Theme.sizeNote
    weight: Theme.bold
  }
  Bubble {
    anchors { left: face.right; leftMargin: Theme.gapS; verticalCenter: face.verticalCenter }
    visible: text !== ""
    tail: Bubble.None
    text: tile.row.BallonText
    size: Theme.sizeNote
    maximumWidth: tile.width - 2 * Theme.gapM
    Lively on anchors.leftMargin {
      NumberAnimation { to: Theme.gapM; duration: Theme.slow; easing.type: Easing.OutQuad }
      NumberAnimation { to: Theme.gapS; duration: Theme.slow; easing.type: Easing.InQuad }
    }
  }
}
