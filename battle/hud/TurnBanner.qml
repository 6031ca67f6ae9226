import QtQuick
import Game
import "../../game_ui/kit"

// A ribbon across the field when a turn begins.
Item {
  id: banner
  property var call
  readonly property int times: call.Call
  height: 132
  visible: false
  onTimesChanged: play()
  Component.onCompleted: play()
  function play() { if (times > 0) show.restart() }

  SequentialAnimation {
    id: show
    PropertyAction { target: banner; property: "visible"; value: true }
    ParallelAnimation {
      NumberAnimation { target: ribbon; property: "open"; from: 0; to: 1; duration: 160; easing.type: Theme.settle }
      NumberAnimation { target: words; property: "x"; from: -banner.width * 0.25; to: 0; duration: 260; easing.type: Easing.OutQuart }
      NumberAnimation { target: banner; property: "opacity"; from: 0; to: 1; duration: 120 }
    }
    NumberAnimation { target: words; property: "x"; from: 0; to: 24; duration: 520 }
    ParallelAnimation {
      NumberAnimation { target: words; property: "x"; to: banner.width * 0.25; duration: 180; easing.type: Easing.InQuad }
      NumberAnimation { target: banner; property: "opacity"; to: 0; duration: 180 }
    }
    PropertyAction { target: banner; property: "visible"; value: false }
  }
  Item {
    id: ribbon
    anchors.fill: parent
    property real open: 1
    transform: Scale { yScale: ribbon.open; origin.y: banner.height / 2 }
    Box { width: parent.width / 2; height: parent.height; across: true; color: Theme.transparent; colorTo: Theme.glass }
    Box { x: parent.width / 2; width: parent.width / 2; height: parent.height; across: true; color: Theme.glass; colorTo: Theme.transparent }
  }
  Item {
    id: words
    width: parent.width
    height: parent.height
    Row {
      anchors.centerIn: parent
      spacing: Theme.gapL
      Label { anchors.verticalCenter: parent.verticalCenter; text: "TURN"; size: Theme.sizeHeading; weight: Theme.heavy; letterSpacing: 0.12; color: Theme.tones.primary.deep }
      Label { anchors.verticalCenter: parent.verticalCenter; text: banner.call.Number; size: 1.5 * Theme.sizeDisplay; weight: Theme.heavy; color: Theme.inkBlue; outline: Theme.paper; outlineWidth: 0.08 }
      Label { anchors.verticalCenter: parent.verticalCenter; text: "/ " + banner.call.Count; size: Theme.sizeHeading; weight: Theme.heavy; color: Theme.inkSoft }
    }
  }
}
