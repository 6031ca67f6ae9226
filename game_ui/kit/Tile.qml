import QtQuick
import Game

// A way to another screen: a sign with its name below, in menus, footers and at home.
Touch {
  id: tile
  property string icon
  property string picture
  property string text
  property string tone: "primary"
  property string badge
  property bool locked: false
  property bool selected: false
  readonly property var look: Theme.tones[locked ? "off" : tone]

  sound: "globalfooter"
  implicitWidth: Theme.tile
  implicitHeight: Theme.tile
  scale: pressed ? 0.95 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  Box {
    anchors.fill: parent
    radius: Theme.radiusL
    color: tile.selected ? tile.look.pale : Theme.paper
    colorTo: tile.selected ? tile.look.pale : Theme.paperTo
    border: tile.selected ? Theme.frame : 0
    borderColor: tile.look.top
    lift: tile.hovered ? Theme.liftCard : Theme.liftLow
    shadow: Theme.shade
  }
  Box {
    id: coin
    anchors.horizontalCenter: parent.horizontalCenter
    y: parent.height * 0.12
    width: parent.height * 0.5
    height: width
    radius: Theme.roundEnds
    color: tile.look.top
    colorTo: tile.look.bottom
    shine: tile.locked ? 0 : 0.45
    scale: tile.hovered && !tile.pressed ? 1.06 : 1
    Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
    Icon {
      anchors.centerIn: parent
      visible: !tile.picture
      name: tile.locked ? "lock" : tile.icon
      size: coin.width * 0.56
      color: tile.look.text
    }
    Picture { anchors.fill: parent; key: tile.picture; radius: width / 2; grey: tile.locked ? 1 : 0 }
  }
  Label {
    anchors {
      left: parent.left
      right: parent.right
      top: coin.bottom
      bottom: parent.bottom
      leftMargin: Theme.gapS
      rightMargin: Theme.gapS
    }
    align: Label.Center
    wrap: true
    lineHeight: 1.15
    text: tile.text
    size: Theme.sizeSmall
    weight: Theme.bold
    color: tile.locked ? Theme.inkFaint : Theme.ink
  }
  Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: tile.badge }
}
