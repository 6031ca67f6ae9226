import QtQuick
import Game
import "../kit"

// A student breaks her limit: she hopes while the letters of her rarity tremble. When they are others, the sky opens and
// she jumps for joy.
Item {
  id: view
  property var show    // Phase, Before and After
  property var figure  // who stands on the page, too
  readonly property string phase: show.Phase
  readonly property bool isReached: phase === "Reached"
  property bool hopes: true  // she still rejoices while everything fades away
  readonly property real side: width * 0.7   // the middle of what stands beside her
  anchors.fill: parent
  visible: opacity > 0
  opacity: phase && phase !== "None" ? 1 : 0
  Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  onPhaseChanged: {
    if (phase !== "None") hopes = phase !== "Reached"
    if (phase === "Told") telling.restart()
    if (phase === "Trembling") { arriving.restart(); trembling.restart() } else trembling.stop()
    if (phase === "Reached") { turning.restart(); burst.play("VE/GachaFlash02"); confetti.play("VE/schoollevel/sub") }
  }

  Touch { anchors.fill: parent; sound: "" }
  TriumphSky {}
  Item {  // the sun rises behind her
    x: parent.width * 0.32
    y: parent.height * 0.42
    Beams {
      light: Qt.alpha(Theme.triumph.glow, view.isReached ? 0.6 : 0.16)
      turn: 40000
      Behavior on light { ColorAnimation { duration: Theme.calm } }
    }
    Repeater {
      model: 3
      Rectangle {
        width: 420 + 260 * index
        height: width
        x: -width / 2
        y: -height / 2
        radius: width / 2
        color: Qt.alpha(Theme.triumph.glow, 0.3 - 0.08 * index)
        scale: view.isReached ? 1 : 0.6
        Behavior on scale { NumberAnimation { duration: 2 * Theme.slow; easing.type: Theme.spring } }
      }
    }
  }
  Figure {
    readonly property bool isScene: view.figure?.IsScene ?? false
    readonly property real size: view.height / Theme.stageHeight
    objectName: "breaker"
    x: view.width * 0.32
    y: view.height * 0.59 + (isScene ? 0 : 985 * size)
    scale: isScene ? size : 1.1 * size
    key: view.visible && view.figure ? view.figure.Key : ""
    trigger: view.hopes ? "HopingLoop" : "Animation_4_In"
  }

  Label {
    id: words
    objectName: "limitBreakWords"
    x: view.side - width / 2
    y: parent.height * 0.2
    visible: ["Told", "Trembling", "Reached"].includes(view.phase)
    text: "LIMIT BREAK"
    size: Theme.sizeDisplay * 1.6
    weight: Theme.heavy
    color: Theme.paper
    outline: Theme.fukushia
    outlineWidth: 0.12
    letterSpacing: 0.06
    ParallelAnimation {
      id: telling
      NumberAnimation { target: words; property: "scale"; from: 2.6; to: 1; duration: 450; easing.type: Easing.OutBack }
      NumberAnimation { target: words; property: "opacity"; from: 0; to: 1; duration: Theme.brisk }
    }
  }
  Picture {
    id: letters
    x: view.side - width / 2
    y: parent.height * 0.56 - height / 2
    visible: view.phase === "Trembling" || view.isReached
    key: view.isReached ? view.show.After : view.show.Before
    height: 230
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
  Effect { id: confetti; anchors.centerIn: parent }
}
