import QtQuick
import Game

// A large picture that the player has come to see. It tells when it is still on its way, and then no other one stands
// beside the words about it.
Picture {
  id: poster
  readonly property bool isOnItsWay: !!key && !ready && !failed
  fillMode: Picture.Crop
  states: State {
    name: "late"
    when: poster.isOnItsWay
    PropertyChanges { target: poster; tint: Theme.transparent }
  }
  transitions: [
    Transition {
      to: "late"
      SequentialAnimation {
        PauseAnimation { duration: Theme.slow }
        ColorAnimation { duration: Theme.calm }
      }
    },
    Transition { from: "late"; ColorAnimation { duration: Theme.brisk } }
  ]
  LoadingSign { visible: poster.isOnItsWay }
}
