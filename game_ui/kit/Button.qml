import QtQuick
import Game

// `Button { text: "受け取る"; onClicked: act("Claim") }`. The tone says what it means: one primary button a screen,
// plain or quiet ones for the rest, danger for what cannot be undone.
Touch {
  id: button
  property string text
  property string icon
  property string picture        // in place of an icon: what is paid
  property string tone: "primary"
  property bool busy: false
  property bool dimmed: false    // looks as if it could not be pressed, and answers why
  property string badge
  property int size: Theme.sizeText

  readonly property var look: Theme.tones[interactable && !dimmed ? tone : "off"]
  readonly property real signRoom: icon || picture ? size * 1.25 + Theme.gapS : 0

  implicitWidth: Math.max(face.implicitWidth + height, 2.6 * height)
  implicitHeight: Theme.touch
  enabled: !busy
  sound: tone === "plain" || tone === "quiet" ? "globalfooter" : "ok"

  Box {
    id: box
    anchors.fill: parent
    radius: Theme.roundEnds
    color: button.look.top
    colorTo: button.look.bottom
    edge: Theme.edge
    edgeColor: button.look.edge
    shine: button.tone === "quiet" ? 0 : 0.45
    lift: button.interactable ? Theme.liftLow * (1.4 - pressed) : 0
    shadow: button.look.glow
    pressed: button.pressed ? 1 : 0
    Behavior on pressed { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }
  }
  Box {
    anchors { fill: box; bottomMargin: Theme.edge }
    radius: Theme.roundEnds
    color: button.look.text
    opacity: button.hovered && !button.pressed && button.interactable ? 0.1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }

  Row {
    id: face
    anchors { centerIn: parent; verticalCenterOffset: Theme.edge * (box.pressed - 0.5) }
    spacing: Theme.gapS
    opacity: button.busy ? 0 : 1
    Icon {
      visible: button.icon
      name: button.icon
      size: button.size * 1.25
      color: button.look.text
      anchors.verticalCenter: parent.verticalCenter
    }
    Loader {
      active: button.picture
      visible: active
      anchors.verticalCenter: parent.verticalCenter
      sourceComponent: Picture { width: button.size * 1.25; height: width; key: button.picture; grey: button.look === Theme.tones.off ? 1 : 0 }
    }
    Label {
      visible: button.text
      width: Math.min(implicitWidth, button.width - button.height * 0.7 - button.signRoom)
      text: button.text
      size: button.size
      weight: Theme.bold
      color: button.look.text
      anchors.verticalCenter: parent.verticalCenter
    }
  }
  Loader {
    anchors.centerIn: parent
    active: button.busy
    sourceComponent: Loading { size: button.height * 0.5; color: button.look.text }
  }
  Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapXS } text: button.badge }
}
