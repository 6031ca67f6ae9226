import QtQuick
import Game

// A lock that springs open over a button whose feature has just become available. Code plays it and waits for its end.
Item {
  id: effect
  signal ended()
  function play() { spring.click(); opening.restart() }
  anchors.fill: parent
  visible: opening.running

  Coin {
    anchors.centerIn: parent
    width: Math.min(effect.width, effect.height) * 0.9
    border: Theme.frame
    borderColor: Theme.paper
    lift: Theme.liftCard
    shadow: Theme.shade
    opacity: padlock.opacity
  }
  Icon {
    id: padlock
    property bool open: false
    anchors.centerIn: parent
    name: open ? "unlock" : "lock"
    size: Math.min(effect.width, effect.height) * 0.5
    color: Theme.inkOnColor
  }
  Effect { id: sparks; anchors.centerIn: parent }
  Touch { id: spring; sound: "unlock" }
  SequentialAnimation {
    id: opening
    PropertyAction { target: padlock; property: "open"; value: false }
    PropertyAction { target: padlock; property: "opacity"; value: 1 }
    SequentialAnimation {
      loops: 3
      NumberAnimation { target: padlock; property: "rotation"; to: 14; duration: Theme.quick }
      NumberAnimation { target: padlock; property: "rotation"; to: -14; duration: Theme.quick }
    }
    NumberAnimation { target: padlock; property: "rotation"; to: 0; duration: Theme.quick }
    PropertyAction { target: padlock; property: "open"; value: true }
    ScriptAction { script: sparks.play("VE/schoollevel/sub") }
    ParallelAnimation {
      NumberAnimation { target: padlock; property: "scale"; from: 1.4; to: 1; duration: Theme.calm; easing.type: Theme.spring }
      SequentialAnimation {
        PauseAnimation { duration: Theme.slow }
        NumberAnimation { target: padlock; property: "opacity"; to: 0; duration: Theme.slow }
      }
    }
    ScriptAction { script: effect.ended() }
  }
}
