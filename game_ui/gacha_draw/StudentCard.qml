import QtQuick
import Game
import "../icons"
import "../kit"

// A student introduces herself, like a page of a yearbook: her photograph, her name, and what there is to know at once.
//   StudentCard { student: vm.Student; onClicked: act("Student.Touch"); onSkipped: act("Student.Skip") }
Touch {
  id: card
  property var student
  signal skipped()
  readonly property bool shown: student.Step === "Card"
  readonly property var look: Theme.rarity[student.Rarity] ?? Theme.rarity[1]
  readonly property real room: Math.min(width, Theme.stageWidth)

  anchors.fill: parent
  visible: shown
  isWayBack: true
  onShownChanged: if (shown) { fading.restart(); arriving.restart() }
  NumberAnimation on opacity { id: fading; running: false; from: 0; to: 1; duration: 500 }
  Connections {
    target: card
    function onStudentChanged() { if (card.student.IsAtOnce) fading.complete() }
  }

  Item {
    id: page
    anchors.centerIn: parent
    width: Theme.stageWidth
    height: Theme.stageHeight
    scale: card.room / width

    // ---- Her photograph

    Item {
      id: photo
      x: 110
      y: 64
      width: 850
      height: 940
      rotation: -2.5
      Box {
        anchors.fill: parent
        radius: Theme.radiusM
        color: Theme.paper
        lift: Theme.liftWindow
        shadow: Theme.shade
      }
      Item {
        id: scene
        anchors { fill: parent; margins: Theme.gapL; bottomMargin: Theme.touch }
        clip: true
        Box { anchors.fill: parent; color: card.look.top; colorTo: card.look.bottom }
        Repeater {
          model: 9
          Icon {
            required property int index
            x: (index * 0.37 % 1) * scene.width - width / 2
            y: (index * 0.61 % 1) * scene.height - height / 2
            name: card.student.Rarity === 5 ? "star" : card.student.Rarity === 3 ? "sparkle" : "circle"
            size: Theme.sizeDisplay * (1 + index % 3)
            color: Theme.white
            opacity: 0.22
            rotation: 40 * index
          }
        }
        Figure {
          id: figure
          readonly property bool isNear: card.student.Rarity === 5
          key: card.student.Figure
          trigger: "FirstCameraIn"
          x: scene.width / 2
          y: isNear ? scene.height / 2 + 100 : 1320 * scale + 40
          scale: isNear ? 1.02 : 0.98
        }
      }
      Label {
        objectName: "secondName"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
        align: Label.Center
        text: card.student.SecondName
        size: Theme.sizeLarge
        weight: Theme.bold
        color: Theme.inkSoft
      }
      Effect { id: shine; anchors.centerIn: parent; readonly property string wanted: card.student.Effect; onWantedChanged: if (wanted) play(wanted) }
    }

    // ---- Who she is

    Item {
      id: sheet
      x: 1010
      y: 120
      width: 800
      height: 860
      Picture {
        id: letters
        key: card.student.RarityPicture
        height: 110
        width: height * Math.max(1, implicitWidth / Math.max(1, implicitHeight))
      }
      Tag {
        objectName: "newBadge"
        anchors { left: letters.right; leftMargin: Theme.gapL; verticalCenter: letters.verticalCenter }
        visible: card.student.IsNew
        strong: true
        tone: "accent"
        text: "NEW"
        scale: 1.5
        transformOrigin: Item.Left
      }
      Label {
        id: name
        objectName: "studentName"
        anchors { left: parent.left; right: emblem.left; top: letters.bottom; topMargin: Theme.gapM }
        text: card.student.Name
        size: Theme.sizeDisplay * 1.15
        weight: Theme.heavy
        color: Theme.ink
        outline: Theme.paper
        outlineWidth: 0.1
      }
      Picture { id: emblem; anchors.right: parent.right; key: card.student.TeamLogo; width: 300; height: 190; fillMode: Picture.Fit }

      Panel {
        id: facts
        anchors { left: parent.left; right: parent.right; top: name.bottom; topMargin: Theme.gapL }
        height: rows.height + 2 * Theme.gapL
        Column {
          id: rows
          anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
          Repeater {
            model: card.student.Rows
            Item {
              id: fact
              required property int index
              required property var modelData
              width: rows.width
              height: Theme.touch
              Rectangle { visible: fact.index > 0; width: parent.width; height: Theme.lineWidth; color: Theme.line }
              Label {
                x: Theme.gapM
                anchors.verticalCenter: parent.verticalCenter
                text: fact.modelData.Title
                size: Theme.sizeSmall
                weight: Theme.bold
                color: Theme.inkSoft
              }
              Picture {
                id: sign
                x: 190
                anchors.verticalCenter: parent.verticalCenter
                visible: fact.modelData.Icon !== ""
                key: fact.modelData.Icon
                width: Theme.touchSmall * 0.9
                height: width
                fillMode: Picture.Fit
              }
              Label {
                x: sign.x + (sign.visible ? sign.width + Theme.gapM : 0)
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width - x - Theme.gapM
                text: fact.modelData.Text
                size: Theme.sizeLarge
                weight: Theme.bold
              }
            }
          }
        }
      }
      Panel {
        objectName: "styleCards"
        anchors { left: parent.left; right: parent.right; top: facts.bottom; topMargin: Theme.gapM }
        height: 120
        visible: card.student.StyleCardText !== ""
        color: Theme.glass
        colorTo: Theme.glass
        Repeater {
          model: card.student.StyleCard
          ThingIcon {
            required property var modelData
            x: Theme.gapL
            anchors.verticalCenter: parent.verticalCenter
            width: 96
            height: width
            icon: modelData
          }
        }
        Label {
          x: 150
          anchors.verticalCenter: parent.verticalCenter
          text: "スタイルカードを獲得"
          size: Theme.sizeText
          weight: Theme.bold
          color: Theme.ink
        }
        Label {
          anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          text: card.student.StyleCardText
          size: Theme.sizeHeading
          weight: Theme.heavy
          color: Theme.inkBlue
        }
      }
    }
    ParallelAnimation {
      id: arriving
      NumberAnimation { target: photo; property: "y"; from: 300; to: 64; duration: 600; easing.type: Easing.OutBack }
      NumberAnimation { target: photo; property: "rotation"; from: -12; to: -2.5; duration: 600; easing.type: Easing.OutBack }
      NumberAnimation { target: sheet; property: "x"; from: 1300; to: 1010; duration: 500; easing.type: Easing.OutQuint }
      SequentialAnimation {  // her face stays glad when she has greeted
        PropertyAction { target: figure; property: "trigger"; value: "Delighted" }
        PauseAnimation { duration: 50 }
        PropertyAction { target: figure; property: "trigger"; value: "FirstCameraIn" }
      }
    }
  }

  Label {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapL }
    text: "TAP"
    size: Theme.sizeLarge
    weight: Theme.heavy
    letterSpacing: 0.3
    color: Theme.inkBlue
    outline: Theme.paper
    outlineWidth: 0.2
    SequentialAnimation on opacity {
      running: card.shown
      loops: Animation.Infinite
      NumberAnimation { from: 1; to: 0; duration: 500; easing.type: Easing.InOutSine }
      NumberAnimation { from: 0; to: 1; duration: 500; easing.type: Easing.InOutSine }
    }
  }
  Button {
    objectName: "skipKnownButton"
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
    height: Theme.touchSmall
    visible: card.student.HasSkip
    tone: "plain"
    icon: "skip"
    size: Theme.sizeSmall
    text: "獲得済みをスキップ"
    onClicked: card.skipped()
  }
}
