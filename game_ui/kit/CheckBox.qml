import QtQuick
import Game

// A box to tick, or with `single` one of several choices. The text belongs to what is touched.
Touch {
  id: check
  property bool checked: false
  property bool single: false
  property string text
  implicitWidth: box.width + (text ? Theme.gapM + words.implicitWidth : 0)
  implicitHeight: Theme.touchSmall
  sound: checked ? "" : "ChaekPop"
  opacity: interactable ? 1 : Theme.dimmed

  Box {
    id: box
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.sizeTitle + Theme.gapXS
    height: width
    radius: check.single ? Theme.roundEnds : Theme.radiusS
    color: check.checked ? Theme.tones.primary.top : Theme.paper
    colorTo: check.checked ? Theme.tones.primary.bottom : Theme.desk
    border: check.checked ? 0 : 3
    borderColor: check.hovered ? Theme.brightSkyBlue : Theme.wildBlueYonder
    scale: check.pressed ? 0.9 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }
    Icon {
      anchors.centerIn: parent
      name: check.single ? "circle" : "check"
      size: box.width * (check.single ? 0.5 : 0.7)
      color: Theme.inkOnColor
      scale: check.checked ? 1 : 0
      Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
    }
  }
  Label {
    id: words
    anchors { left: box.right; leftMargin: Theme.gapM; right: parent.right; verticalCenter: parent.verticalCenter }
    text: check.text
    color: Theme.ink
  }
}
