import QtQuick
import Game

// What a player picks from a list: a sheet that can be pressed, pressed long, selected and locked.
Touch {
  id: card
  property bool selected: false
  property string badge
  property real corner: Theme.radiusM  // of the mark of selection
  property alias paper: sheet
  default property alias content: inside.data

  implicitWidth: Theme.card
  implicitHeight: Theme.card
  longPress: 0.5
  scale: pressed ? 0.97 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  Component.onCompleted: {
    let list = parent
    while (list && !list.nextArrival) list = list.parent
    let turn = list ? list.nextArrival() : -1
    if (turn >= 0) arrival.createObject(card, { turn })
  }
  Component {
    id: arrival
    SequentialAnimation {
      id: arriving
      property int turn
      running: true
      PropertyAction { target: body; property: "opacity"; value: 0 }
      PauseAnimation { duration: Theme.stagger * Math.min(arriving.turn, 6) }
      ParallelAnimation {
        NumberAnimation { target: body; property: "opacity"; to: 1; duration: Theme.calm }
        NumberAnimation {
          target: rise
          property: "y"
          from: Theme.touchSmall
          to: 0
          duration: Theme.slow
          easing.type: Easing.OutQuint
        }
      }
      onFinished: destroy()
    }
  }

  Item {    // comes in by itself, since the card's own looks belong to whoever shows it
    id: body
    anchors.fill: parent
    transform: Translate { id: rise }

    Panel {
      id: sheet
      anchors.fill: parent
      radius: Theme.radiusM
      lift: card.hovered && card.interactable ? Theme.liftCard : Theme.liftLow
      border: Theme.lineWidth
      borderColor: Theme.line
    }
    Item { id: inside; objectName: "containerObject"; anchors.fill: parent; opacity: card.interactable ? 1 : Theme.dimmed }
    Loader {
      anchors { fill: parent; margins: -Theme.gapXS }
      active: card.selected
      sourceComponent: Box {
        radius: card.corner + Theme.gapXS
        border: Theme.gapXS + 1
        borderColor: Theme.azure
        Box {
          anchors { left: parent.left; top: parent.top; margins: -Theme.gapS }
          width: Theme.sizeTitle; height: width
          radius: Theme.roundEnds
          color: Theme.tones.primary.top
          colorTo: Theme.tones.primary.bottom
          border: 3
          borderColor: Theme.paper
          Icon { anchors.centerIn: parent; name: "check"; size: Theme.sizeNote; color: Theme.inkOnColor }
        }
        NumberAnimation on scale { from: 1.08; to: 1; duration: Theme.brisk; easing.type: Theme.settle }
      }
    }
    Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: card.badge }
  }
}
