import QtQuick
import Game
import "../../kit"

// Everybody and everything in front of the background. Code brings them: `scenario_stage.h`.
Item {
  id: stage
  property string component: "ScenarioStage"
  anchors.fill: parent

  Item {
    id: area
    anchors.centerIn: parent
    width: Theme.stageWidth
    height: Theme.stageHeight

    // Their feet stand below the screen, so that faces are seen from near.
    Item { objectName: "figures"; x: area.width / 2; y: area.height + 385 }

    Repeater {
      model: 5
      ScenarioCockpit { objectName: "cockpit"; x: area.width / 2 - width / 2; y: area.height / 2 - height / 2 - Theme.touch }
    }

    Box {
      objectName: "item"
      anchors { centerIn: parent; verticalCenterOffset: -Theme.touch }
      width: 460
      height: width
      radius: Theme.radiusXL
      color: Theme.glass
      colorTo: Theme.paper
      border: Theme.frame
      borderColor: Theme.paper
      lift: Theme.liftWindow
      shadow: Theme.shade
      visible: false
      Picture { objectName: "itemPicture"; anchors { fill: parent; margins: Theme.gapXL } }
    }
  }

  component Anchor: Item { width: 0; height: 0 }
  Anchor { objectName: "effects"; anchors.centerIn: parent }
  Anchor { objectName: "top"; anchors { top: parent.top; horizontalCenter: parent.horizontalCenter } }
  Anchor { objectName: "topLeft"; anchors { top: parent.top; left: parent.left } }
  Anchor { objectName: "topRight"; anchors { top: parent.top; right: parent.right } }
  Anchor { objectName: "bottom"; anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter } }
  Anchor { objectName: "bottomLeft"; anchors { bottom: parent.bottom; left: parent.left } }
  Anchor { objectName: "bottomRight"; anchors { bottom: parent.bottom; right: parent.right } }
  Anchor { objectName: "left"; anchors { left: parent.left; verticalCenter: parent.verticalCenter } }
  Anchor { objectName: "right"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } }

  ScenarioTitle { objectName: "titleCard"; anchors.fill: parent; visible: false }
}
