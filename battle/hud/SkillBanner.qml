import QtQuick
import Game
import "../../game_ui/kit"

// The name of the skill that begins, on the side of whoever uses it, with what it costs.
Item {
  id: banner
  property var call
  readonly property int times: call.Call
  readonly property var look: Theme.tones[call.IsEnemy ? "danger" : call.IsPassive ? "accent" : "primary"]
  width: Math.max(420, words.implicitWidth + 170)
  height: 84
  opacity: 0
  visible: opacity > 0
  onTimesChanged: play()
  Component.onCompleted: play()
  function play() { if (times > 0) show.restart() }

  SequentialAnimation {
    id: show
    ParallelAnimation {
      NumberAnimation { target: banner; property: "opacity"; to: 1; duration: 200 }
      NumberAnimation { target: sheet; property: "x"; from: banner.call.IsEnemy ? 90 : -90; to: 0; duration: 200; easing.type: Theme.settle }
    }
    PauseAnimation { duration: 500 }
    NumberAnimation { target: banner; property: "opacity"; to: 0; duration: 100 }
  }
  Item {
    id: sheet
    width: parent.width
    height: parent.height
    Box {
      anchors.fill: parent
      radius: Theme.radiusM
      color: Theme.paper
      colorTo: Theme.paperTo
      lift: Theme.liftPanel
      shadow: Theme.shade
    }
    Box {
      x: banner.call.IsEnemy ? parent.width - width - 12 : 12
      anchors.verticalCenter: parent.verticalCenter
      width: 14
      height: parent.height - 24
      radius: Theme.roundEnds
      color: banner.look.top
      colorTo: banner.look.bottom
    }
    Label {
      id: words
      anchors { left: parent.left; leftMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
      width: parent.width - 40 - (points.visible ? points.width + 60 : 40)
      text: banner.call.Name
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: banner.look.deep
    }
    Pips {
      id: points
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      width: 26 * banner.call.Points
      visible: banner.call.Points > 0
      side: 24
      current: banner.call.Points
      most: banner.call.Points
      full: banner.call.IsPassive ? Theme.fukushia : Theme.azure
    }
  }
}
