import QtQuick
import Game

// A face in its round frame.
Touch {
  id: avatar
  property string picture
  property string frame
  property bool online: false
  property string badge
  readonly property alias ready: face.ready
  implicitWidth: Theme.touchLarge
  implicitHeight: implicitWidth
  Box {
    anchors.fill: parent
    radius: Theme.roundEnds
    color: Theme.desk
    colorTo: Theme.line
    border: Theme.frame
    borderColor: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
  }
  Icon {
    anchors.centerIn: parent
    visible: !avatar.picture
    name: "user"
    size: avatar.width * 0.55
    color: Theme.wildBlueYonder
  }
  Picture {
    id: face
    anchors { fill: parent; margins: Theme.frame }
    key: avatar.picture
    radius: width / 2
    fillMode: Picture.Crop
  }
  Picture { anchors { fill: parent; margins: -avatar.width * 0.08 } key: avatar.frame }
  Box {
    visible: avatar.online
    anchors { right: parent.right; bottom: parent.bottom; margins: avatar.width * 0.04 }
    width: avatar.width * 0.24
    height: width
    radius: Theme.roundEnds
    color: Theme.vividGreen
    border: Theme.frame
    borderColor: Theme.paper
  }
  Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapXS } text: avatar.badge }
}
