import QtQuick
import Game

// Something has been achieved: a strip at the upper edge with its mark.
Panel {
  id: banner
  property string title
  property string body
  function markDone() { mark.restart() }

  width: Theme.bannerWidth
  height: Theme.touchLarge
  radius: Theme.roundEnds

  Icon {
    id: done
    anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    name: "done"
    size: Theme.sizeDisplay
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
    anchors {
      left: done.right
      right: parent.right
      verticalCenter: parent.verticalCenter
      leftMargin: Theme.gapM
      rightMargin: Theme.gapXXL
    }
    Label { width: parent.width; text: banner.title; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkBlue }
    Label { width: parent.width; text: banner.body; weight: Theme.bold }
  }
}
