import QtQuick
import Game
import "../kit"

// The points that the player has just earned, for a moment in the middle of the screen.
Item {
  id: gain
  property int points: 0
  property string sign
  width: face.width
  height: face.height
  onPointsChanged: if (points) { shown = points; show.restart() }
  property int shown: 0

  Row {
    id: face
    spacing: Theme.gapM
    opacity: 0
    Icon { anchors.verticalCenter: parent.verticalCenter; name: gain.sign; size: Theme.sizeDisplay * 1.4; color: Theme.brightOrange }
    Label {
      text: gain.shown + "<size=40>P</size>"
      size: Theme.sizeDisplay
      weight: Theme.heavy
      color: Theme.ink
      outline: Theme.paper
      outlineWidth: 0.16
    }
  }
  Effect { id: shine; anchors.centerIn: parent }
  Effect { id: confetti; anchors.centerIn: parent; scale: 0.4 }

  SequentialAnimation {
    id: show
    ScriptAction { script: shine.play("VE/getpoint") }
    ParallelAnimation {
      NumberAnimation { target: face; property: "opacity"; from: 0; to: 1; duration: Theme.quick }
      NumberAnimation { target: face; property: "scale"; from: 0.5; to: 1.6; duration: Theme.brisk; easing.type: Easing.OutBack }
      NumberAnimation { target: face; property: "rotation"; from: 0; to: -8; duration: Theme.brisk }
    }
    ScriptAction { script: confetti.play("VE/schoollevel/sub") }
    ParallelAnimation {
      NumberAnimation { target: face; property: "scale"; to: 1; duration: Theme.calm; easing.type: Easing.OutBounce }
      NumberAnimation { target: face; property: "rotation"; to: 0; duration: Theme.calm; easing.type: Easing.InOutQuad }
    }
    PauseAnimation { duration: Theme.slow }
    NumberAnimation { target: face; property: "opacity"; to: 0; duration: Theme.brisk }
  }
}
