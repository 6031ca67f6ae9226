import QtQuick
import Game

// Where toasts appear, over everything but dialogs of the system.
Item {
  property string component: "Toast"
  anchors.fill: parent

  Item {
    objectName: "center"
    property int frame
    property string text
    property string heading
    readonly property bool isWarning: frame === 1
    function sparkle() { glow.restart() }

    anchors.centerIn: parent
    width: Math.max(words.implicitWidth + Theme.gapXXL * 3, 640)
    height: heading ? Theme.touchLarge * 2 : Theme.touchLarge
    visible: false
    opacity: 0

    Box {
      id: band
      anchors.fill: parent
      radius: Theme.roundEnds
      color: parent.isWarning ? Theme.tones.accent.pale : Theme.tones.primary.pale
      colorTo: Theme.paper
      border: Theme.lineWidth * 2
      borderColor: parent.isWarning ? Theme.tones.accent.top : Theme.tones.primary.top
      lift: Theme.liftPanel
      shadow: Theme.shade
      SequentialAnimation {
        id: glow
        NumberAnimation { target: band; property: "scale"; to: 1.06; duration: Theme.brisk; easing.type: Theme.settle }
        NumberAnimation { target: band; property: "scale"; to: 1; duration: Theme.calm; easing.type: Theme.spring }
      }
    }
    Column {
      anchors.centerIn: parent
      spacing: Theme.gapS
      Picture {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: key
        key: parent.parent.heading
      }
      Label {
        id: words
        anchors.horizontalCenter: parent.horizontalCenter
        text: parent.parent.text
        size: Theme.sizeLarge
        weight: Theme.bold
        color: parent.parent.isWarning ? Theme.tones.accent.deep : Theme.tones.primary.deep
      }
    }
  }

  Item {
    objectName: "top"
    property string title
    property string body
    function markDone() { mark.restart() }

    anchors { top: parent.top; horizontalCenter: parent.horizontalCenter; topMargin: Theme.gapL }
    width: 900
    height: Theme.touchLarge + Theme.gapL
    visible: false
    opacity: 0

    Panel { anchors.fill: parent; radius: Theme.roundEnds }
    Icon {
      id: check
      anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      name: "done"
      size: Theme.sizeDisplay
      color: Theme.tones.good.bottom
      SequentialAnimation {
        id: mark
        NumberAnimation { target: check; property: "scale"; to: 0.8; duration: 100 }
        NumberAnimation { target: check; property: "scale"; to: 1; duration: 200; easing.type: Theme.spring }
      }
    }
    Column {
      anchors { left: check.right; right: parent.right; verticalCenter: parent.verticalCenter; margins: Theme.gapL }
      Label { width: parent.width; text: parent.parent.title; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.azure; overflow: Label.Elide }
      Label { width: parent.width; text: parent.parent.body; size: Theme.sizeText; weight: Theme.medium; color: Theme.ink; overflow: Label.Elide }
    }
  }
}
