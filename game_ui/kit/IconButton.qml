import QtQuick
import Game

// A round button with a sign: close, back, help, settings.
Touch {
  id: button
  property string icon
  property string tone: "plain"
  property string badge
  property bool dimmed: false    // looks as if it could not be pressed, and answers why
  readonly property var look: Theme.tones[interactable && !dimmed ? tone : "off"]

  implicitWidth: Theme.touchSmall
  implicitHeight: implicitWidth

  Box {
    id: face
    anchors.fill: parent
    radius: Theme.roundEnds
    color: button.look.top
    colorTo: button.look.bottom
    edge: Theme.edge * 2 / 3
    edgeColor: button.look.edge
    lift: button.interactable ? Theme.liftLow : 0
    shadow: button.look.glow
    pressed: button.pressed ? 1 : 0
    Behavior on pressed { NumberAnimation { duration: Theme.quick } }
  }
  Icon {
    anchors { centerIn: parent; verticalCenterOffset: face.edge * (face.pressed - 0.5) }
    name: button.icon
    size: button.height * 0.5
    color: button.look.text
    scale: button.hovered && !button.pressed ? 1.12 : 1
    Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
  }
  Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: button.badge }
}
