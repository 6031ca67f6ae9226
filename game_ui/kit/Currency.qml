import QtQuick
import Game

// How much of something the player has.
//
//   Currency { icon: "gem"; text: vm.Gems; canAdd: true; onAdded: act("MoveToShop") }
Touch {
  id: currency
  property string icon
  property string picture
  property string text
  property string note  // below it
  property string tone: "primary"
  property color ground: Theme.glass
  property bool canAdd: false
  signal added()
  implicitWidth: Math.max(Theme.touchLarge * 2, number.implicitWidth + Theme.touchSmall * (canAdd ? 2 : 1.5))
  implicitHeight: Theme.touchSmall * 0.9

  Box {
    anchors { fill: parent; topMargin: Theme.gapXS; bottomMargin: Theme.gapXS }
    radius: Theme.roundEnds
    color: currency.ground
    lift: 0
  }
  Box {
    id: coin
    width: parent.height
    height: width
    radius: Theme.roundEnds
    color: Theme.tones[currency.tone].top
    colorTo: Theme.tones[currency.tone].bottom
    border: 3
    borderColor: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
    Icon {
      anchors.centerIn: parent
      visible: !currency.picture
      name: currency.icon
      size: parent.width * 0.56
      color: Theme.inkOnColor
    }
    Picture {
      anchors { fill: parent; margins: Theme.gapXS }
      visible: currency.picture
      key: currency.picture
      radius: width / 2
    }
  }
  Label {
    id: number
    anchors {
      left: coin.right
      right: currency.canAdd ? add.left : parent.right
      leftMargin: Theme.gapS
      rightMargin: currency.canAdd ? Theme.gapS : Theme.gapM
      verticalCenter: parent.verticalCenter
    }
    align: Label.Right
    text: currency.text
    weight: Theme.bold
    color: Theme.ink
  }
  Label {
    anchors { right: parent.right; top: parent.bottom; rightMargin: Theme.gapM }
    visible: text
    text: currency.note
    size: Theme.sizeNote
    weight: Theme.bold
    color: Theme.ink
    outline: Theme.paper
    outlineWidth: 0.2
  }
  IconButton {
    id: add
    leaves: true    // to where it can be had
    anchors { right: parent.right; verticalCenter: parent.verticalCenter; rightMargin: Theme.gapXS }
    visible: currency.canAdd
    implicitWidth: parent.height - Theme.gapM
    icon: "plus"
    tone: "good"
    onClicked: currency.added()
  }
}
