import QtQuick
import Game
import "../kit"

// A gate of the training hall. Light falls out of it while it is open.
Card {
  id: gate
  property var course
  property string tone
  readonly property var look: Theme.tones[course.IsActive ? tone : "off"]
  paper.color: look.pale
  paper.colorTo: Theme.paper

  Box {
    id: light
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top; verticalCenterOffset: parent.height * 0.29 }
    width: Math.min(parent.width * 0.72, parent.height * 0.4)
    height: width
    radius: Theme.roundEnds
    color: gate.look.top
    colorTo: gate.look.bottom
    shine: gate.course.IsActive ? 0.45 : 0
    Picture { anchors.centerIn: parent; width: parent.width * 0.62; height: width; visible: key !== ""; key: gate.course.Picture; grey: gate.course.IsActive ? 0 : 1 }
    Icon { anchors.centerIn: parent; visible: gate.course.Picture === ""; name: "users"; size: parent.width * 0.5; color: gate.look.text }
    Icon { anchors { right: parent.right; bottom: parent.bottom } visible: !gate.course.IsActive; name: "lock"; size: Theme.sizeHeading; color: Theme.inkSoft }
    Lively on scale {
      shown: gate.visible && gate.course.IsActive
      NumberAnimation { to: 1.04; duration: 1600; easing.type: Easing.InOutSine }
      NumberAnimation { to: 1; duration: 1600; easing.type: Easing.InOutSine }
    }
  }
  Column {
    anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapM; topMargin: parent.height * 0.52 }
    spacing: Theme.gapS
    Label { width: parent.width; align: Label.Center; wrap: true; text: gate.course.Name; size: Theme.sizeText; weight: Theme.heavy; color: Theme.ink }
    Label {
      objectName: "inactiveText"
      visible: !gate.course.IsActive
      width: parent.width
      align: Label.Center
      wrap: true
      text: gate.course.InactiveText
      size: Theme.sizeNote
      weight: Theme.bold
      color: Theme.inkSoft
    }
  }
  Column {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapL }
    visible: gate.course.NextStageText !== ""
    Label { anchors.horizontalCenter: parent.horizontalCenter; text: "NEXT STAGE"; size: Theme.sizeNote; weight: Theme.heavy; color: gate.look.deep }
    Label { objectName: "nextStageText"; anchors.horizontalCenter: parent.horizontalCenter; text: gate.course.NextStageText; size: Theme.sizeDisplay; weight: Theme.heavy; color: gate.look.deep }
    ProgressBar { width: gate.width - 2 * Theme.gapXL; tone: gate.tone; amount: gate.course.Cleared / Math.max(1, gate.course.Stages); text: gate.course.Cleared + " / " + gate.course.Stages }
  }
}
