import QtQuick
import Game

// The ways to what comes before and after, at both edges. They swing to be seen.
Item {
  id: arrows
  property bool canGoBack: true
  property bool canGoOn: true
  signal turned(int by)

  component Arrow: IconButton {
    property int by
    property real swing: 0
    anchors.verticalCenter: parent.verticalCenter
    icon: by < 0 ? "left" : "right"
    transform: Translate { x: by * swing }
    onClicked: arrows.turned(by)
    Lively on swing {
      shown: visible
      NumberAnimation { to: 10; duration: 500; easing.type: Easing.InQuad }
      NumberAnimation { to: 0; duration: 500; easing.type: Easing.OutQuad }
    }
  }
  Arrow { objectName: "leftArrow"; by: -1; visible: arrows.canGoBack }
  Arrow { objectName: "rightArrow"; by: 1; visible: arrows.canGoOn; anchors.right: parent.right }
}
