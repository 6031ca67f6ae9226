import QtQuick
import Game
import "../kit"

// A student breaks her limit: the letters of her rarity tremble, and are others.
Item {
  id: view
  property var show    // Phase, Before and After
  readonly property int phase: show.Phase
  readonly property bool isReached: phase === 4
  anchors.fill: parent
  visible: opacity > 0
  opacity: phase > 0 ? 1 : 0
  Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  onPhaseChanged: {
    if (phase === 2) telling.restart()
    if (phase === 3) { arriving.restart(); trembling.restart() } else trembling.stop()
    if (phase === 4) { turning.restart(); burst.play("VE/GachaFlash02") }
  }

  Touch { anchors.fill: parent; sound: "" }
  Rectangle { anchors.fill: parent; color: Theme.dark; opacity: 0.72 }
  Beams {
    anchors.centerIn: parent
    light: Qt.alpha(Theme.gold.pale, 0.35)
    turn: 40000
    opacity: view.isReached ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  }
  Label {
    id: words
    objectName: "limitBreakWords"
    anchors.centerIn: parent
    anchors.verticalCenterOffset: -200
    visible: view.phase > 1
    text: "LIMIT BREAK"
    size: Theme.sizeDisplay * 1.8
    weight: Theme.heavy
    color: Theme.paper
    outline: Theme.fukushia
    outlineWidth: 0.12
    letterSpacing: 0.08
    ParallelAnimation {
      id: telling
      NumberAnimation { target: words; property: "scale"; from: 2.6; to: 1; duration: 450; easing.type: Easing.OutBack }
      NumberAnimation { target: words; property: "opacity"; from: 0; to: 1; duration: Theme.brisk }
    }
  }
  Picture {
    id: letters
    anchors { centerIn: parent; verticalCenterOffset: 60 }
    visible: view.phase > 2
    key: view.isReached ? view.show.After : view.show.Before
    height: 210
    width: height * Math.max(1, implicitWidth / Math.max(1, implicitHeight))
    fillMode: Picture.Fit
    NumberAnimation { id: arriving; target: letters; property: "scale"; from: 0.4; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    NumberAnimation { id: turning; target: letters; property: "scale"; from: 2; to: 1.25; duration: 600; easing.type: Easing.OutBack }
    SequentialAnimation {
      id: trembling
      loops: Animation.Infinite
      onStopped: letters.rotation = 0
      NumberAnimation { target: letters; property: "rotation"; to: 4; duration: 40 }
      NumberAnimation { target: letters; property: "rotation"; to: -4; duration: 80 }
      NumberAnimation { target: letters; property: "rotation"; to: 0; duration: 40 }
    }
  }
  Rectangle {
    id: flash
    anchors.fill: parent
    color: Theme.white
    opacity: 0
    readonly property bool isLit: view.isReached
    onIsLitChanged: if (isLit) fading.restart()
    NumberAnimation { id: fading; target: flash; property: "opacity"; from: 0.9; to: 0; duration: 500 }
  }
  Effect { id: burst; anchors.centerIn: letters }
}
