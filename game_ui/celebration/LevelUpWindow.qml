import QtQuick
import Game
import "../icons"
import "../kit"

// Something has risen: a certificate tells what it was and what it is now, and beside it a student leaps for joy under an
// open sky. A touch anywhere closes it.
FreeWindow {
  id: view
  isComing: popping.running
  readonly property var tone: Theme.tones[vm.Model.Tone || "primary"]  // before the model is there, too
  onPopped: {
    popping.restart()
    swinging.restart()
    coming.restart()
  }

  // A word or a picture, the value before, and the one now.
  component Status: Item {
    id: line
    property var status
    property int size: Theme.sizeLarge
    readonly property int side: 2 * size
    width: parent.width
    height: side
    visible: status

    Picture {
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      key: line.status?.Picture ?? ""
      width: line.side
      height: line.side
    }
    Label {
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: line.width * 0.22
      text: line.status?.Text ?? ""
      size: line.size * 0.8
      weight: Theme.bold
      color: Theme.inkSoft
    }
    Label {
      objectName: "previousText"
      anchors { right: arrow.left; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: line.width * 0.22
      align: Label.Right
      text: line.status?.PreviousText ?? ""
      size: line.size
      weight: Theme.bold
      color: Theme.inkSoft
    }
    Icon {
      id: arrow
      x: line.width * 0.5 - width / 2
      anchors.verticalCenter: parent.verticalCenter
      name: "right"
      size: line.size
      color: view.tone.bottom
    }
    Label {
      id: current
      objectName: "currentText"
      anchors { left: arrow.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: line.width * 0.22
      text: line.status?.CurrentText ?? ""
      size: line.size * 1.2
      weight: Theme.heavy
      color: Theme.ink
    }
    Label {
      objectName: "diffText"
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      width: line.width * 0.16
      align: Label.Right
      text: line.status?.DiffText ?? ""
      size: line.size * 0.8
      weight: Theme.bold
      color: Theme.inkOrange
    }
  }

  TriumphSky {}
  Beams {
    x: friend.x
    y: view.height * 0.45
    light: Qt.alpha(Theme.triumph.glow, 0.4)
  }
  Figure {
    id: friend
    property bool isCalm: false
    readonly property real size: view.height / Theme.stageHeight
    objectName: "friend"
    x: Math.max(Theme.card, certificate.x - Theme.card * size)
    y: view.height * 1.18
    scale: 0.86 * size
    key: view.visible ? vm.Model.Figure ?? "" : ""    // she comes anew each time
    trigger: isCalm ? "VictoryIn" : "SecondCameraIn"
    transform: Translate { id: below }
    NumberAnimation { id: coming; target: below; property: "y"; from: view.height; to: 0; duration: Theme.calm; easing.type: Easing.OutCubic }
    Timer { running: view.visible; interval: 3000; onRunningChanged: if (running) friend.isCalm = false; onTriggered: friend.isCalm = true }
  }

  Panel {
    id: certificate
    anchors {
      centerIn: parent
      horizontalCenterOffset: Math.min((view.width - width) / 2 - Theme.gapXXL, Theme.card)    // she has room
      verticalCenterOffset: medal.height / 4
    }
    width: Theme.bannerWidth + 2 * Theme.gapXXL
    height: page.y + page.height + Theme.gapXXL
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    NumberAnimation on scale { id: popping; from: 0.6; to: 1; duration: Theme.slow; easing.type: Theme.spring }

    Box {
      id: medal
      anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
      width: Theme.tile
      height: width
      radius: Theme.roundEnds
      color: view.tone.top
      colorTo: view.tone.bottom
      border: Theme.edge
      borderColor: Theme.paper
      lift: Theme.liftCard
      shadow: Theme.shade
      Icon { anchors.centerIn: parent; name: vm.Model.Sign; size: parent.width * 0.55; color: Theme.inkOnColor }
      RotationAnimation on rotation { id: swinging; from: -40; to: 0; duration: 2 * Theme.slow; easing.type: Easing.OutElastic }
    }
    Column {
      id: page
      x: Theme.gapXXL
      y: medal.height / 2 + Theme.gapM
      width: parent.width - 2 * x
      spacing: Theme.gapL

      Label {
        objectName: "title"
        width: parent.width
        align: Label.Center
        wrap: true
        text: vm.Model.Title
        size: Theme.sizeHeading
        weight: Theme.heavy
        color: view.tone.deep
      }
      Box {
        width: parent.width
        height: main.height + Theme.gapL
        radius: Theme.radiusL
        color: view.tone.pale
        visible: vm.Model.MainStatus
        Status { id: main; objectName: "mainStatusDetail"; y: Theme.gapM; status: vm.Model.MainStatus; size: Theme.sizeHeading }
      }
      Column {
        width: parent.width
        visible: vm.Model.StatusList.length > 0
        Repeater {
          model: vm.Model.StatusList
          Status {
            required property var row
            objectName: "statusDetail"
            status: row
            Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
          }
        }
      }
      Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gapM
        visible: vm.Model.Bonus
        Picture { key: "Local/Ui Textures/icon_ep_check.png"; width: Theme.touchSmall; height: width }
        Label {
          objectName: "bonusText"
          anchors.verticalCenter: parent.verticalCenter
          text: vm.Model.Bonus
          size: Theme.sizeLarge
          weight: Theme.heavy
          color: Theme.tones.accent.deep
        }
      }
      Flow {
        id: rewards
        readonly property int count: vm.Model.Rewards.length
        readonly property int rows: sideIn(2) > sideIn(1) ? 2 : 1
        readonly property int columns: Math.ceil(count / rows)
        readonly property real room: view.height - medal.height / 2 - page.y - y - 2 * Theme.gapXXL
        readonly property real side: sideIn(rows)
        function sideIn(rows) {
          let across = (parent.width + spacing) / Math.ceil(count / rows), down = (room + spacing) / rows
          return Math.min(Theme.tile, across - spacing, down - spacing)
        }
        anchors.horizontalCenter: parent.horizontalCenter
        width: columns * (side + spacing) - spacing + 1
        spacing: Theme.gapM
        visible: count > 0
        Repeater {
          model: vm.Model.Rewards
          ThingIcon {
            id: thing
            required property var row
            required property int index
            icon: row
            width: rewards.side
            height: width
            Landing { target: thing; turn: index }
          }
        }
      }
    }
  }

  Effect { anchors.centerIn: certificate; key: "VE/schoollevel/sub"; visible: true }
  Touch {
    objectName: "button"
    isWayBack: true
    anchors.fill: parent
    onClicked: act("Close")
  }
}
