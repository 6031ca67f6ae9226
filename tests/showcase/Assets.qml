import QtQuick
import Game
import "../../game_ui/kit"

// What the assets bring to life: a student who does as she is told, an effect around her, illustrations in every frame,
// and a name that is too long for its place.
Row {
  id: page
  property string trigger: vm.Trigger
  property string effect: vm.Effect
  spacing: Theme.gapXL
  Item {
    width: 400
    height: parent.height
    Item {
      x: parent.width / 2
      y: parent.height
      scale: 0.62
      Figure { objectName: "figure"; key: "SCS/" + vm.Student; trigger: page.trigger }
      Effect { id: effect; objectName: "effect"; key: "VE/" + page.effect; y: -700; visible: true }
    }
  }
  Column {
    width: parent.width - x
    spacing: Theme.gapL
    SectionTitle { width: parent.width; text: "イラストの枠" }
    Item {
      width: parent.width
      height: frames.height * frames.scale
      Row {
        id: frames
        spacing: Theme.gapM
        transformOrigin: Item.TopLeft
        scale: 0.78
        Repeater {
          model: ["360x640", "188x512", "180x512"]
          Illustration { key: "ICV/" + vm.Student; shape: modelData }
        }
        Repeater {
          model: [["300x188", "300x168", "300x144"], ["188x240", "188x188", "116x116"]]
          Column {
            spacing: Theme.gapM
            Repeater {
              model: modelData
              Illustration { key: "ICS/" + vm.Student; shape: modelData }
            }
          }
        }
      }
    }
    Row {
      spacing: Theme.gapM
      Repeater {
        model: [["手を振る", "FirstCameraIn", "hearts"], ["よろこぶ", "SecondCameraIn", "getpoint"], ["おどろく", "ThirdCameraIn", "powerup"]]
        Button {
          objectName: modelData[1]
          width: 240
          text: modelData[0]
          tone: "plain"
          onClicked: {
            effect.visible = false
            page.trigger = ""
            page.trigger = modelData[1]
            page.effect = modelData[2]
            effect.visible = true
          }
        }
      }
    }
    Label {
      width: 420
      overflow: Label.Marquee
      text: vm.LongName
      size: Theme.sizeLarge
      weight: Theme.bold
      color: Theme.ink
    }
  }
}
