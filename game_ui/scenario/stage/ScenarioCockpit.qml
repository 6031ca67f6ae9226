import QtQuick
import Game
import "../../kit"

// A call: somebody's face on a screen. Its frame shines as loudly as they speak.
Item {
  id: panel
  property string component: "ScenarioCockpit"
  width: 420
  height: 480
  visible: false

  Box {
    anchors.fill: parent
    radius: Theme.radiusXL
    color: Theme.skyTop
    colorTo: Theme.skyBottom
    lift: Theme.liftPanel
    shadow: Theme.shade
  }
  Item {
    anchors { fill: parent; margins: Theme.gapS }
    layer.enabled: true
    layer.effect: Filter { radius: Theme.radiusL }
    Item { objectName: "point"; anchors.centerIn: parent; scale: 2 }
  }
  Box { anchors.fill: parent; radius: Theme.radiusXL; border: Theme.gapS; borderColor: Theme.paper }
  Box { objectName: "highlight"; anchors.fill: parent; radius: Theme.radiusXL; border: Theme.gapS; borderColor: Theme.azure; opacity: 0 }
  Item { objectName: "emotion"; x: Theme.touch; y: Theme.touch; z: 1 }
}
