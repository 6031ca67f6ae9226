import QtQuick
import Game
import "../kit"

// She shines whenever she grows.
Item {
  id: growth
  property var gain
  readonly property int step: gain.Step
  onStepChanged: {
    if (!step) return void(sparks.visible = false)    // the next one stands here
    sparks.play("VE/powerup")
    if (gain.Text) crying.restart()
  }

  Effect { id: sparks; anchors.centerIn: parent }
  Label {
    id: cry
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.card }
    text: growth.gain.Text
    size: Theme.sizeDisplay * 1.4
    weight: Theme.heavy
    color: Theme.paper
    outline: Theme.tropicalOrange
    outlineWidth: 0.14
    opacity: 0
  }
  SequentialAnimation {
    id: crying
    ParallelAnimation {
      NumberAnimation { target: cry; property: "opacity"; to: 1; duration: Theme.quick }
      NumberAnimation { target: cry; property: "scale"; from: 1.3; to: 1; duration: Theme.calm; easing.type: Theme.spring }
    }
    PauseAnimation { duration: 400 }
    NumberAnimation { target: cry; property: "opacity"; to: 0; duration: Theme.calm }
  }
}
