import QtQuick
import Game
import "../kit"

// The note of whoever leads the player, with their face. A small sign tells that a touch leads on.
Touch {
  id: note
  property string text
  property string picture
  property bool isFace: true    // signs have a frame of their own
  property bool canAdvance: false
  width: 1180
  height: Math.max(words.implicitHeight, face.height - Theme.gapXL) + 2 * Theme.gapXL
  // It comes with its face, unless that takes long.
  readonly property bool hasFace: portrait.ready || sign.ready
  opacity: visible && (hasFace || !patience.running) ? 1 : 0
  Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  Timer { id: patience; interval: Theme.calm; running: note.visible }
  onTextChanged: popping.restart()
  NumberAnimation on scale { id: popping; from: 0.95; to: 1; duration: Theme.calm; easing.type: Theme.spring }
  Panel {
    anchors.fill: parent
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    border: Theme.frame
    borderColor: Theme.tones.primary.pale
  }
  Item {
    id: face
    // It looks over the edge of the note.
    anchors { left: parent.left; verticalCenter: parent.verticalCenter; leftMargin: -Theme.gapXXL }
    width: Theme.card * 1.15
    height: width
    Avatar { id: portrait; anchors.fill: parent; visible: note.isFace; picture: visible ? note.picture : ""; interactable: false }
    Picture { id: sign; anchors.fill: parent; key: note.isFace ? "" : note.picture }
  }
  Label {
    id: words
    objectName: "guideText"
    anchors {
      left: face.right; right: parent.right; verticalCenter: parent.verticalCenter
      leftMargin: Theme.gapXL; rightMargin: Theme.touch
    }
    wrap: true
    text: note.text
    size: Theme.sizeLarge
    weight: Theme.medium
    lineHeight: 1.5
    color: Theme.ink
  }
  Icon {
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
    visible: note.canAdvance
    name: "down"
    size: Theme.sizeLarge
    color: Theme.azure
    SequentialAnimation on opacity {
      running: note.canAdvance
      loops: Animation.Infinite
      NumberAnimation { to: 0.2; duration: Theme.slow }
      NumberAnimation { to: 1; duration: Theme.slow }
    }
  }
}
