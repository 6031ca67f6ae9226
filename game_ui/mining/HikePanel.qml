import QtQuick
import Game
import "../kit"

// The way that the students walk while the player is away: briskly at first, then slowly, and in the end they rest. It
// is also the button by which their finds are taken.
Touch {
  id: hike
  property var time
  property var status
  readonly property var look: ({
    Active: { tone: "accent", pace: 6000, text: "絶好調で採掘中" },
    Slow: { tone: "primary", pace: 12000, text: "のんびり採掘中" },
    Stop: { tone: "plain", pace: 0, text: "ひとやすみ中" }
  })[status.State] ?? { tone: "plain", pace: 0, text: "" }

  Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.skyTop; colorTo: Theme.skyBottom }
  Item {
    id: land
    anchors.fill: parent
    clip: true
    property real gone: 0
    NumberAnimation on gone { running: hike.visible && hike.look.pace > 0; from: 0; to: 1; duration: Math.max(1, 2 * hike.look.pace); loops: Animation.Infinite }
    component Hill: Box {
      property real place
      property real speed: 1
      property color leaf
      x: ((place - speed * land.gone) % 1 + 1) % 1 * (land.width + width) - width
      color: leaf
      radius: Theme.roundEnds
    }
    Item {    // they end behind the grass, whose corners are round
      width: parent.width
      height: parent.height - 2 * Theme.radiusL
      clip: true
      Hill { place: 0.2; width: 420; height: 420; y: land.height - 330; leaf: Theme.land.Normal.far }
      Hill { place: 0.7; width: 560; height: 560; y: land.height - 370; leaf: Theme.land.Normal.far }
      Hill { place: 0.05; speed: 2; width: 130; height: 130; y: land.height - 250; leaf: Theme.land.Normal.leaves[0] }
      Hill { place: 0.45; speed: 2; width: 96; height: 96; y: land.height - 226; leaf: Theme.land.Normal.leaves[1] }
      Hill { place: 0.8; speed: 2; width: 150; height: 150; y: land.height - 262; leaf: Theme.land.Normal.leaves[0] }
    }
    Box { anchors { left: parent.left; right: parent.right; bottom: parent.bottom } height: 214; color: Theme.land.Normal.grass; colorTo: Theme.land.Normal.grassTo; round: Box.Bottom; radius: Theme.radiusL }
    Figure {
      objectName: "walker"
      key: hike.visible ? "SYS/AFK_Mode" : ""
      trigger: hike.status.Trigger
      x: land.width * 0.5
      y: land.height - 178
      scale: 1.7
    }
  }
  Column {
    anchors { left: parent.left; top: parent.top; margins: Theme.gapL }
    Label { objectName: "timeText"; text: hike.time.Elapsed; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.ink; outline: Theme.paper; outlineWidth: 0.08 }
    Label { text: hike.look.text; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.tones[hike.look.tone].deep }
  }
  Box {
    id: receive
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
    height: 150
    radius: Theme.radiusM
    color: Theme.glass
    component Tank: Column {
      id: tank
      property string name
      property int percent
      property string tone
      width: (receive.width - take.width - 4 * Theme.gapL) / 2
      spacing: Theme.gapXS
      Item {
        width: parent.width
        height: Theme.sizeLarge
        Label { text: tank.name; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
        Label { anchors.right: parent.right; text: tank.percent + "%"; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.ink }
      }
      ProgressBar { width: parent.width; height: Theme.sizeSmall; tone: tank.tone; amount: tank.percent / 100 }
    }
    Row {
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      Tank { objectName: "mainTank"; name: "はじめの道"; percent: hike.time.MainTankPercent; tone: "accent" }
      Tank { objectName: "subTank"; name: "その先の道"; percent: hike.time.SubTankPercent; tone: "primary" }
    }
    Box {
      id: take
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: 220
      height: Theme.touchLarge
      radius: Theme.roundEnds
      readonly property var look: Theme.tones[hike.time.CanReceive ? "primary" : "off"]
      color: look.top
      colorTo: look.bottom
      edge: Theme.edge
      edgeColor: look.edge
      scale: hike.pressed ? 0.96 : 1
      Behavior on scale { NumberAnimation { duration: Theme.quick } }
      Row {
        anchors.centerIn: parent
        spacing: Theme.gapS
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "gift"; size: Theme.sizeLarge; color: take.look.text }
        Label { anchors.verticalCenter: parent.verticalCenter; text: "受け取る"; weight: Theme.heavy; color: take.look.text }
      }
    }
  }
}
