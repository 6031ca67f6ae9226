import QtQuick
import Game
import "../../kit"

// Covers the screen between two moments. While it does, nothing can be touched.
Item {
  property string component: "ScenarioFade"
  anchors.fill: parent
  Touch { objectName: "touchBlock"; anchors.fill: parent; visible: false }
  Rectangle { objectName: "cover"; anchors.fill: parent; opacity: 0; visible: opacity > 0 }
  Curtain { objectName: "curtain" }
}
