import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// The students who explore while the player is away: one of them walks up and down, more slowly after some hours, and
// falls asleep when there is nothing left to find.
Touch {
  id: mining
  objectName: "miningButton"
  height: Theme.tile - Theme.gapM
  onClicked: act("OpenIdleActivity")

  readonly property int progress: vm.Mining.State ?? 0
  readonly property bool rests: progress === 3
  onProgressChanged: follow()
  Component.onCompleted: follow()
  function follow() {
    if (rests) {
      walk.stop()
      walker.x = walk.from
      facing.xScale = -1
    } else if (progress !== 0 && !walk.running) {
      walk.leg = progress === 1 ? 5000 : 10000
      walk.start()
    }
  }

  Box {
    anchors.fill: parent
    radius: Theme.radiusL
    color: Theme.skyTop
    colorTo: Theme.skyBottom
    lift: mining.hovered ? Theme.liftCard : Theme.liftLow
    shadow: Theme.shade
  }
  Item {
    anchors.fill: parent
    clip: true
    component Ground: Box { anchors { left: parent.left; right: parent.right; bottom: parent.bottom } color: Theme.tones.good.top; opacity: 0.45 }
    Ground { height: 52; round: Box.BottomLeft | Box.BottomRight | Box.TopLeft; radius: Theme.radiusL; anchors.leftMargin: parent.width * 0.4 }
    Ground { height: 38; round: Box.Bottom; radius: Theme.radiusL }
    Figure {
      id: walker
      key: vm.IsShown ? "SYS/AFK_Mode" : ""
      trigger: ["", "0_12hour", "12_720hour", "720hour"][mining.progress]
      x: walk.from
      y: parent.height - Theme.gapS
      transform: Scale { id: facing; xScale: -1 }
    }
  }
  SequentialAnimation {
    id: walk
    property int leg: 5000
    readonly property real from: mining.width * 0.6
    readonly property real to: mining.width * 0.86
    loops: Animation.Infinite
    paused: running && !mining.visible
    NumberAnimation {
      target: walker
      property: "x"
      from: walk.from
      to: walk.to
      duration: walk.leg
      easing.type: Easing.InOutSine
    }
    NumberAnimation { target: facing; property: "xScale"; to: 1; duration: 200; easing.type: Easing.InOutSine }
    NumberAnimation { target: walker; property: "x"; to: walk.from; duration: walk.leg; easing.type: Easing.InOutSine }
    NumberAnimation { target: facing; property: "xScale"; to: -1; duration: 200; easing.type: Easing.InOutSine }
  }
  Column {
    anchors { left: parent.left; top: parent.top; margins: Theme.gapL }
    Label { text: "採掘"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    Label {
      objectName: "idleActivityTimeText"
      text: vm.Mining.Time ?? ""
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
    }
  }
  GuideArrow {
    objectName: "guideMiningArrow"
    visible: false
    upward: true
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.bottom }
  }
}
