import QtQuick
import Game
import "../../game_ui/kit"

// Where the battle has been: a bright sky after a victory, the last light of the day after a defeat.
Item {
  id: backdrop
  readonly property bool isDefeat: vm.Banner === "defeat"
  anchors.fill: parent

  Box {
    anchors.fill: parent
    color: backdrop.isDefeat ? Theme.sunset.top : Theme.azure
    colorTo: backdrop.isDefeat ? Theme.sunset.bottom : Theme.skyBottom
  }
  Item {
    x: parent.width * 0.3
    y: parent.height * 0.62
    visible: !backdrop.isDefeat
    RotationAnimation on rotation { loops: Animation.Infinite; from: 0; to: 360; duration: 90000 }
    Repeater {
      model: 12
      Box {
        x: -width / 2
        y: -height
        width: index % 2 ? 240 : 120
        height: backdrop.width
        color: Qt.alpha(Theme.sunbeam, 0)
        colorTo: Theme.sunbeam
        transformOrigin: Item.Bottom
        rotation: 30 * index
      }
    }
  }
  component Cloud: Item {
    id: cloud
    property real side
    property real drift: 0
    x: drift
    opacity: backdrop.isDefeat ? 0.3 : 0.85
    SequentialAnimation on drift {
      loops: Animation.Infinite
      NumberAnimation { from: -30; to: 30; duration: 14000; easing.type: Easing.InOutSine }
      NumberAnimation { from: 30; to: -30; duration: 14000; easing.type: Easing.InOutSine }
    }
    Repeater {
      model: [[0, 0.3, 0.7], [0.42, 0, 1], [1.1, 0.24, 0.8], [1.6, 0.4, 0.6]]
      Rectangle {
        x: modelData[0] * cloud.side
        y: modelData[1] * cloud.side
        width: modelData[2] * cloud.side
        height: width
        radius: width / 2
        color: backdrop.isDefeat ? Theme.sunset.cloud : Theme.paper
      }
    }
  }
  Item {
    anchors.fill: parent
    Item { x: -60; y: parent.height * 0.78; Cloud { side: 300 } }
    Item { x: parent.width * 0.28; y: parent.height * 0.86; Cloud { side: 260 } }
    Item { x: parent.width * 0.58; y: parent.height * 0.8; Cloud { side: 340 } }
  }
}
