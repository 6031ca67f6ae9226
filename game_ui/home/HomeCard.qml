import QtQuick
import Game
import "../kit"

// Something at home that leads somewhere: a sign, its name, and what there is to know about it.
Touch {
  id: card
  property string icon
  property string tone: "primary"
  property string text
  property string note
  property string badge
  width: Theme.categoryWidth
  height: Theme.touch

  Box {
    anchors.fill: parent
    radius: Theme.radiusM
    color: Theme.glass
    lift: card.hovered ? Theme.liftCard : Theme.liftLow
    shadow: Theme.shade
    opacity: card.pressed ? 0.7 : 1
  }
  Box {
    id: coin
    anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    width: parent.height * 0.62
    height: width
    radius: Theme.roundEnds
    color: Theme.tones[card.tone].top
    colorTo: Theme.tones[card.tone].bottom
    shine: 0.4
    Icon {
      anchors.centerIn: parent
      name: card.icon
      size: parent.width * 0.56
      color: Theme.inkOnColor
      scale: card.hovered ? 1.12 : 1
      Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
    }
  }
  Column {
    anchors { left: coin.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    Label { width: parent.width; text: card.text; size: Theme.sizeNote + 2; weight: Theme.bold; color: Theme.ink }
    Label { width: parent.width; visible: text; text: card.note; size: Theme.sizeNote; weight: Theme.bold; color: Theme.tones[card.tone].deep }
  }
  Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: card.badge }
}
