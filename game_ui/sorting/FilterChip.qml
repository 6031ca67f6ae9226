import QtQuick
import Game
import "../kit"

// One value to choose: a picture, a word, or both.
Touch {
  id: chip
  property string text
  property string picture
  property bool on: false

  implicitWidth: Math.max(face.implicitWidth + 2 * Theme.gapM, height)
  implicitHeight: Theme.touchSmall
  sound: on ? "" : "ChaekPop"
  scale: pressed ? 0.95 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  Box {
    anchors.fill: parent
    radius: Theme.roundEnds
    color: chip.on ? Theme.tones.primary.pale : Theme.paper
    border: chip.on ? Theme.frame : Theme.lineWidth
    borderColor: chip.on ? Theme.azure : chip.hovered ? Theme.brightSkyBlue : Theme.line
  }
  Row {
    id: face
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture {
      visible: chip.picture
      key: chip.picture
      height: Theme.sizeTitle
      width: implicitHeight ? height * implicitWidth / implicitHeight : height
      anchors.verticalCenter: parent.verticalCenter
      grey: chip.on ? 0 : 0.35
      opacity: chip.on ? 1 : 0.75
    }
    Label {
      visible: chip.text
      text: chip.text
      size: Theme.sizeSmall
      weight: Theme.bold
      color: chip.on ? Theme.tones.primary.deep : Theme.inkSoft
      anchors.verticalCenter: parent.verticalCenter
    }
  }
}
