import QtQuick
import Game

// A large picture that the player has come to see. It tells when it is still on its way, and then the one before it does
// not stay for long beside the words about the next.
Picture {
  id: poster
  readonly property bool isOnItsWay: !!key && !ready && !failed
  property string seen
  fillMode: Picture.Crop
  tint: isOnItsWay ? Theme.transparent : Theme.white
  Behavior on tint { ColorAnimation { duration: Theme.brisk } }
  onKeyChanged: {
    if (!visible) seen = ""
    if (last.key === seen) return  // it leaves already
    last.key = seen
    leaving.stop()
    last.opacity = 1
    patience.restart()
  }
  onDrawn: { seen = key; patience.stop(); leaving.start() }

  Picture {
    id: last
    anchors.fill: parent
    visible: opacity > 0
    opacity: 0
    fillMode: poster.fillMode
    center: poster.center
    radius: poster.radius
    Timer { id: patience; interval: Theme.slow; onTriggered: leaving.start() }
    NumberAnimation on opacity { id: leaving; running: false; to: 0; duration: Theme.calm }
  }
  LoadingSign { visible: poster.isOnItsWay }
}
