import QtQuick
import Game
import "../icons"
import "../kit"

// A job as a note on the school's board: how long it takes, what it brings, and who goes. What is done gets its stamp.
Card {
  id: note
  property var job
  property bool picks: false  // its places and its reward can be touched
  signal slotPicked(int place)
  signal rewardPicked()
  readonly property color ink: ({Unset: Theme.inkBlue, Doing: Theme.inkFaint, Done: Theme.inkPink})[job.Status] ?? Theme.inkSoft
  readonly property bool isDone: job.Status === "Done"
  readonly property bool plays: isDone && job.Stamp === "Play"
  onPlaysChanged: if (plays) stamping.restart()
  Component.onCompleted: if (plays) stamping.restart()

  implicitWidth: 520
  implicitHeight: 284
  paper.color: isDone ? Theme.tones.accent.pale : job.Status === "Doing" ? Theme.desk : Theme.paper

  Icon {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top; verticalCenterOffset: Theme.gapS }
    name: "tack"
    size: Theme.sizeTitle
    color: note.ink
  }
  Row {
    x: Theme.gapL
    y: Theme.gapL
    spacing: Theme.gapXS
    Repeater {
      model: Math.min(5, note.job.Rank)
      Icon { name: "star"; size: Theme.sizeText; color: Theme.brightOrange }
    }
  }
  Row {
    anchors { right: parent.right; rightMargin: Theme.gapL; top: parent.top; topMargin: Theme.gapM + Theme.gapXS }
    spacing: Theme.gapM
    Label { anchors.verticalCenter: parent.verticalCenter; text: ({Unset: "活動時間", Doing: "残り時間", Done: "受取可能"})[note.job.Status] ?? ""; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    Label {
      objectName: "timerText"
      anchors.verticalCenter: parent.verticalCenter
      text: note.isDone ? "---分" : note.job.Minutes >= 1 ? note.job.Minutes + "分" : "soon"
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: note.ink
    }
  }

  ThingIcon {
    id: reward
    x: Theme.gapL
    anchors { bottom: parent.bottom; bottomMargin: Theme.gapL }
    width: 144
    height: width
    icon: note.job.Reward
    Touch { objectName: "rewardIcon"; anchors.fill: parent; visible: note.picks; onClicked: note.rewardPicked() }
  }
  Label { anchors { left: reward.left; bottom: reward.top; bottomMargin: Theme.gapXS } text: "おれい"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
  Row {
    anchors { right: parent.right; rightMargin: Theme.gapL; bottom: parent.bottom; bottomMargin: Theme.gapL }
    spacing: Theme.gapS
    Repeater {
      model: note.job.Icons
      ThingIcon {
        id: place
        required property int index
        required property var modelData
        readonly property real side: (note.width - reward.width - 3 * Theme.gapL - 2 * Theme.gapS) / 3
        objectName: "slot"
        width: Math.min(Theme.tile, side)
        height: width
        icon: modelData
        Touch { objectName: "slotTouch"; anchors.fill: parent; visible: note.picks; onClicked: note.slotPicked(place.index) }
        Lively on y {    // busy
          shown: note.visible && note.job.Status === "Doing"
          NumberAnimation { to: -Theme.gapS; duration: 420 + 60 * place.index; easing.type: Easing.OutQuad }
          NumberAnimation { to: 0; duration: 420 + 60 * place.index; easing.type: Easing.InQuad }
        }
      }
    }
  }

  Item {
    id: seal
    property bool played: false
    readonly property bool isStamped: note.job.Stamp === "Complete" || played
    anchors { horizontalCenter: reward.right; verticalCenter: reward.top }
    width: Theme.touchLarge
    height: width
    visible: note.isDone
    rotation: -14
    Box {
      anchors.fill: parent
      visible: seal.isStamped
      radius: width / 2
      color: Theme.paper
      border: Theme.edge
      borderColor: Theme.fukushia
      Label { anchors.fill: parent; align: Label.Center; text: "完了"; size: Theme.sizeText; weight: Theme.heavy; color: Theme.inkPink }
    }
    Effect { id: cheer; anchors.centerIn: parent }
    SequentialAnimation {
      id: stamping
      PropertyAction { target: seal; property: "played"; value: false }
      PauseAnimation { duration: 500 }
      NumberAnimation { target: seal; property: "scale"; to: 0.8; duration: 100 }
      ScriptAction { script: { seal.played = true; cheer.play("VE/volunteer") } }
      NumberAnimation { target: seal; property: "scale"; to: 1; duration: 200; easing.type: Theme.spring }
    }
  }
}
