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
    x: parent.width * 0.25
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

  Clouds { y: parent.height * 0.87; side: 300; tone: backdrop.sky.far }
  Clouds { y: parent.height * 0.95; side: 230; tone: backdrop.sky.cloud }
}
