import QtQuick
import Game
import "../kit"

// What everybody should know, on a ribbon over the whole screen: the boss has come back stronger, or the player's damage
// stands in the ranking now.
Item {
  id: ribbon
  property var performance
  property var shown: performance
  readonly property bool isRise: shown.Type === "BossLevelUp"
  onPerformanceChanged: {
    if (performance.Type === "None") return play.stop(), band.opacity = 0
    shown = performance
    play.restart()
  }
  Component.onCompleted: if (performance.Type !== "None") play.restart()

  Box {
    id: band
    anchors.verticalCenter: parent.verticalCenter
    width: parent.width
    height: 300
    opacity: 0
    visible: opacity > 0
    color: Theme.paper
    colorTo: Theme.tones[ribbon.isRise ? "danger" : "warm"].pale
    lift: Theme.liftWindow
    shadow: Theme.shade
    Column {
      anchors.centerIn: parent
      spacing: Theme.gapM
      Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gapM
        Icon { anchors.verticalCenter: parent.verticalCenter; name: ribbon.isRise ? "rise" : "trophy"; size: Theme.sizeDisplay; color: Theme.tones[ribbon.isRise ? "danger" : "warm"].bottom }
        Label { anchors.verticalCenter: parent.verticalCenter; text: ribbon.isRise ? "ボスがさらに強くなった！" : "ランクイン！"; size: ribbon.isRise ? Theme.sizeHeading : Theme.sizeDisplay; weight: Theme.heavy; color: Theme.tones[ribbon.isRise ? "danger" : "warm"].deep }
      }
      Label { anchors.horizontalCenter: parent.horizontalCenter; visible: text !== ""; text: ribbon.shown.Text; size: Theme.sizeHeading; weight: Theme.heavy }
    }
    Effect { id: sparks; anchors.centerIn: parent }
  }
  SequentialAnimation {
    id: play
    ScriptAction { script: sparks.play("VE/schoollevel/sub") }
    ParallelAnimation {
      NumberAnimation { target: band; property: "opacity"; from: 0; to: 1; duration: 500; easing.type: Theme.settle }
      NumberAnimation { target: band; property: "scale"; from: 1.15; to: 1; duration: 500; easing.type: Theme.settle }
    }
    PauseAnimation { duration: 1000 }
    NumberAnimation { target: band; property: "opacity"; to: 0; duration: 1000; easing.type: Easing.InQuad }
  }
}
