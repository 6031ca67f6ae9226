import QtQuick
import Game

// Where nothing is, a student says so: from behind her desk if there is room for it, otherwise beside her face.
//
//   EmptyNote { anchors.fill: parent; visible: !vm.Model.Events.length; text: "いまはイベントがありません" }
Item {
  id: note
  property string text
  property string student: "n10001"
  readonly property bool hasDesk: height >= 376 && width >= desk.width
  implicitHeight: 420
  scale: hasDesk ? Math.max(1, Math.min(1.5, height / 560, width / 720)) : 1    // a whole page has her nearer

  // Lists are also empty for a moment while they are being filled, or made.
  opacity: 0
  readonly property bool isSeen: opacity > 0
  SequentialAnimation on opacity {
    running: note.visible
    PropertyAction { value: 0 }
    PauseAnimation { duration: Theme.brisk }
    NumberAnimation { to: 1; duration: Theme.calm }
  }

  Item {
    id: desk
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    anchors.bottomMargin: Math.max(Theme.gapXS, (note.height - height - words.height - Theme.gapM) / 2)
    width: 420
    height: 300
    visible: note.hasDesk
    Item {
      anchors { fill: parent; topMargin: -Theme.gapL }
      clip: true
      Figure { x: parent.width / 2; y: 770; scale: 0.56; key: desk.visible && note.isSeen ? "SCS/" + note.student : "" }
    }
    Box { y: parent.height - height / 2; width: parent.width; height: Theme.gapS; radius: Theme.roundEnds; color: Theme.line }
  }
  Avatar {
    id: face
    anchors.verticalCenter: parent.verticalCenter
    x: Math.max(0, (parent.width - width - Theme.gapM - words.width) / 2)
    width: Math.min(Theme.touchLarge, parent.height)
    height: width
    visible: !note.hasDesk
    picture: visible && note.isSeen ? "ICS/" + note.student : ""
    interactable: false
  }
  Bubble {
    id: words
    x: note.hasDesk ? (parent.width - width) / 2 : face.x + face.width + Theme.gapM
    y: note.hasDesk ? desk.y - height - Theme.gapM : (parent.height - height) / 2
    maximumWidth: Math.min(720, note.width - 2 * Theme.gapXL - (note.hasDesk ? 0 : face.width))
    tail: note.hasDesk ? Bubble.Down : Bubble.None
    size: Theme.sizeText
    text: note.text
  }
}
