import QtQuick
import Game
import "../../game_ui/kit"

// Where the battle has been: a bright sky after a victory, the last light of the day after a defeat.
Item {
  id: backdrop
  readonly property bool isDefeat: vm.Banner === "defeat"
  readonly property var sky: isDefeat ? Theme.sunset : Theme.triumph
  anchors.fill: parent
  clip: true

  Rectangle {
    anchors.fill: parent
    gradient: Gradient {
      GradientStop { position: 0; color: backdrop.sky.top }
      GradientStop { position: 0.55; color: backdrop.sky.middle }
      GradientStop { position: 1; color: backdrop.sky.bottom }
    }
  }
  Item {  // the sun, behind whoever led the battle
    x: parent.width * (backdrop.isDefeat ? 0.5 : 0.27)
    y: parent.height * (backdrop.isDefeat ? 0.84 : 0.5)
    Item {
      visible: !backdrop.isDefeat
      RotationAnimation on rotation { loops: Animation.Infinite; from: 0; to: 360; duration: 120000 }
      Repeater {
        model: 14
        Box {
          x: -width / 2
          y: -height
          width: index % 2 ? 150 : 64
          height: backdrop.width
          color: Qt.alpha(Theme.sunbeam, 0)
          colorTo: Qt.alpha(Theme.sunbeam, 0.28)
          transformOrigin: Item.Bottom
          rotation: 360 / 14 * index
        }
      }
    }
    Repeater {
      model: 4
      Rectangle {
        width: 300 + 190 * index
        height: width
        x: -width / 2
        y: -height / 2
        radius: width / 2
        color: Qt.alpha(backdrop.sky.glow, 0.34 - 0.07 * index)
      }
    }
  }

  component Clouds: Item {
    id: clouds
    property color tone
    property real side
    property real drift: 0
    width: parent.width
    SequentialAnimation on drift {
      loops: Animation.Infinite
      NumberAnimation { from: -40; to: 40; duration: 16000; easing.type: Easing.InOutSine }
      NumberAnimation { from: 40; to: -40; duration: 16000; easing.type: Easing.InOutSine }
    }
    Repeater {
      model: Math.ceil(clouds.width / (clouds.side * 0.62)) + 2
      Rectangle {
        readonly property real across: clouds.side * [1, 0.72, 0.86, 0.6, 0.94][index % 5]
        x: (index - 1) * clouds.side * 0.62 + clouds.drift
        y: -across / 2 + clouds.side * [0.1, 0.18, 0, 0.2, 0.06][index % 5]
        width: across
        height: across
        radius: across / 2
        color: clouds.tone
      }
    }
    Rectangle { y: clouds.side * 0.3; width: parent.width; height: backdrop.height; color: clouds.tone }
  }
  Clouds { y: parent.height * 0.87; side: 300; tone: backdrop.sky.far }
  Clouds { y: parent.height * 0.95; side: 230; tone: backdrop.sky.cloud }
}
