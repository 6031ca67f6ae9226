import QtQuick
import Game
import "../kit"
import "stamps.js" as Stamps

// What the player is doing with an icon: it is chosen, has a place already, is done with.
Item {
  id: overlay
  property var state
  property real radius
  property real zoom: 1         // how large the icon is on the screen

  component Frame: Box {
    anchors { fill: parent; margins: -Theme.gapXS }
    radius: overlay.radius + Theme.gapXS
    border: Theme.gapS
  }

  Frame { visible: overlay.state.Event; borderColor: Theme.vividOrange }
  Frame { visible: overlay.state.Edit; borderColor: Theme.vividGreen }

  Box {
    id: cover
    anchors.fill: parent
    visible: overlay.state.GrayOut || stamping.running
    radius: overlay.radius
    color: Theme.cover
  }
  Label {
    anchors { fill: parent; margins: Theme.gapXS }
    visible: !overlay.state.IsCount
    text: overlay.state.Text
    align: Label.Center
    size: Math.max(Theme.sizeLarge, Theme.sizeNote / overlay.zoom)
    weight: Theme.heavy
    color: Theme.inkOnColor
  }
  Tag {
    readonly property bool isLong: width > parent.width / 2    // then it has no room beside the figures below
    anchors.horizontalCenter: parent.horizontalCenter
    y: isLong ? -Theme.gapS : parent.height - height + Theme.gapS
    visible: overlay.state.IsCount && overlay.state.Text
    strong: true
    text: overlay.state.Text
    scale: Math.max(1, 1 / overlay.zoom)
    transformOrigin: isLong ? Item.Top : Item.Bottom
  }
  Icon {
    id: mark
    objectName: "checkMark"
    anchors.centerIn: parent
    visible: overlay.state.CheckMark || stamping.running
    name: "done"
    size: overlay.height * 0.6
    color: Theme.tones.good.top
    style: Text.Outline
    styleColor: Theme.paper
  }

  Frame {
    visible: overlay.state.Select
    borderColor: Theme.azure
    Lively on scale {
      shown: overlay.state.Select
      NumberAnimation { to: 1.02; duration: 400 }
      NumberAnimation { to: 0.98; duration: 400 }
    }
  }

  onStateChanged: if (Stamps.isNew(state.Stamp)) stamping.restart()
  Touch { id: sound; sound: "stamp" }
  SequentialAnimation {
    id: stamping
    ParallelAnimation {
      NumberAnimation { target: mark; property: "scale"; from: 6; to: 1; duration: 700; easing.type: Theme.spring }
      NumberAnimation { target: mark; property: "opacity"; from: 0; to: 1; duration: 700 }
    }
    ScriptAction { script: sound.click() }
  }
}
