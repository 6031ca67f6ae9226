import QtQuick
import Game
import "../kit"

// The effect of a gear: its rank, what it is and how much. With a lock it can be kept.
Box {
  id: gear
  property var line
  property bool canLock: false
  readonly property bool isTall: height > Theme.touchLarge    // there is room for two lines
  signal toggled()
  implicitWidth: 560
  implicitHeight: Theme.touch
  radius: Theme.radiusM
  color: line.IsLocked ? Theme.tones.warm.pale : Theme.desk

  Picture { id: slot; x: Theme.gapS; anchors.verticalCenter: parent.verticalCenter; width: Math.min(Theme.touchLarge, parent.height - 2.5 * x); height: width; key: gear.line.SlotPicture }
  Picture { anchors.centerIn: slot; width: slot.width * 0.6; height: width; key: gear.line.RankPicture; fillMode: Picture.Fit }
  Label {
    anchors { left: slot.right; leftMargin: Theme.gapM; right: value.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    text: gear.line.Title
    size: Theme.sizeSmall
    weight: Theme.bold
    wrap: gear.isTall
    overflow: gear.isTall ? Label.Shrink : Label.Marquee
  }
  Label {
    id: value
    anchors { right: lock.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    text: gear.line.Value
    size: Theme.sizeLarge
    weight: Theme.heavy
    color: Theme.inkBlue
  }
  IconButton {
    id: lock
    objectName: "lockButton"
    anchors { right: parent.right; rightMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
    visible: gear.canLock
    width: visible ? implicitWidth : 0
    icon: gear.line.IsLocked ? "lock" : "unlock"
    tone: gear.line.IsLocked ? "warm" : "plain"
    onClicked: gear.toggled()
  }
  Icon {
    anchors { right: parent.right; rightMargin: Theme.gapXS; top: parent.top; topMargin: Theme.gapXS }
    visible: !gear.canLock && gear.line.IsLocked
    name: "lock"
    size: Theme.sizeNote
    color: Theme.tones.warm.deep
  }
}
