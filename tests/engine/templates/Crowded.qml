import QtQuick
import Game

Item {
  anchors.fill: parent
  Touch { anchors.fill: parent; onClicked: {} }  // a room
  Label { x: 20; y: 20; text: "題" }
  Touch { objectName: "button"; height: 80; onClicked: {} }
  Touch { y: 120; width: 1800; height: 80; onClicked: {} }
  Item {
    Item { objectName: "notice"; y: 10; width: 400; height: 80 }
    Label { width: 1900; height: 80; text: "何か" }
  }
}
