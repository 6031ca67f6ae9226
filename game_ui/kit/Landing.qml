import QtQuick

// Rewards land one after the other, each with a little bounce:
//
//   ThingIcon { id: thing; Landing { target: thing; turn: index } }
SequentialAnimation {
  id: landing
  property Item target
  property int turn: 0
  property real since: 0   // milliseconds, for those that are made later than the others
  readonly property int step: 80
  running: true

  PropertyAction { target: landing.target; property: "opacity"; value: 0 }
  PauseAnimation { duration: Math.max(0, Theme.calm + landing.step * landing.turn - landing.since) }
  ParallelAnimation {
    NumberAnimation { target: landing.target; property: "opacity"; to: 1; duration: Theme.quick }
    NumberAnimation { target: landing.target; property: "scale"; from: 1.6; to: 1; duration: Theme.calm; easing.type: Theme.spring }
  }
}
