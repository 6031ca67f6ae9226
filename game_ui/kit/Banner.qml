import QtQuick
import Game

// Something has been achieved: a slim strip with its mark, beside the page's title.
Panel {
  id: banner
  property string title
  property string body
  property real at: 0    // see `Toast`
  property real room: Theme.bannerWidth
  function markDone() { mark.restart() }

  x: at
  y: (Theme.headerRoom - height) / 2
  width: Math.min(Math.max(heading.implicitWidth, words.implicitWidth) + lines.anchors.leftMargin + Theme.gapXL, Theme.bannerWidth - 2 * Theme.gapXXL, room)
  height: Theme.touchSmall
  radius: Theme.roundEnds

  Icon {
    id: done
    anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    name: "done"
    size: Theme.sizeHeading
    color: Theme.tones.good.bottom
    SequentialAnimation {
      id: mark
      NumberAnimation { target: done; property: "scale"; to: 0.8; duration: 100 }
      ScriptAction { script: sparks.play("VE/volunteer") }
      NumberAnimation { target: done; property: "scale"; to: 1; duration: 200; easing.type: Theme.spring }
    }
  }
  Effect { id: sparks; anchors.centerIn: done }
  Column {
    id: lines
    anchors {
      left: parent.left
      right: parent.right
      verticalCenter: parent.verticalCenter
      leftMargin: Theme.sizeHeading + 2 * Theme.gapM
      rightMargin: Theme.gapXL
    }
    Label { id: heading; width: parent.width; text: banner.title; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkBlue }
    Label { id: words; width: parent.width; text: banner.body; size: Theme.sizeSmall; weight: Theme.bold }
  }
}
