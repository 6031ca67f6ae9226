import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// The students who explore while the player is away: one of them walks up and down, more slowly after some hours, and
// falls asleep when there is nothing left to find.
Touch {
  id: mining
  objectName: "miningButton"
  property bool loads: true
  height: Theme.tile - Theme.gapM
  onClicked: act("OpenIdleActivity")

  readonly property string progress: vm.Mining.State ?? "None"
  // There and back, with a turn at both ends.
  readonly property real leg: progress === "Active" ? 5 : 10    // seconds
  readonly property real turn: 0.2
  readonly property bool walks: visible && (progress === "Active" || progress === "Slow")
  readonly property real now: walks ? Drift.time % (2 * (leg + turn)) : 0
  readonly property bool returns: now >= leg + turn
  readonly property real since: returns ? now - leg - turn : now
  readonly property real way: 0.5 - 0.5 * Math.cos(Math.PI * Math.min(1, since / leg))
  readonly property real turned: Math.max(0, since - leg) / turn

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
      key: mining.loads && vm.IsShown ? "SYS/AFK_Mode" : ""
      trigger: ({Active: "0_12hour", Slow: "12_720hour", Stop: "720hour"})[mining.progress] ?? ""
      x: mining.width * (0.6 + 0.26 * (mining.returns ? 1 - mining.way : mining.way))
      y: parent.height - Theme.gapS
      transform: Scale { xScale: (mining.returns ? 1 : -1) * (1 - 2 * mining.turned) }
    }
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
    width: Theme.touchSmall * 0.85    // quieter than the way to the story
    distance: Theme.gapM
  }
}
