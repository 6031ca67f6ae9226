import QtQuick
import Game
import "../icons"
import "../kit"

// The stages of a course side by side, on the line that leads from one to the next.
Page {
  id: page
  readonly property var course: vm.Course

  Box {
    id: label
    width: title.width + 2 * Theme.gapXL
    height: Theme.touch
    radius: Theme.roundEnds
    color: Theme.paper
    lift: Theme.liftCard
    shadow: Theme.shade
    Row {
      id: title
      anchors.centerIn: parent
      spacing: Theme.gapM
      Picture { anchors.verticalCenter: parent.verticalCenter; visible: key !== ""; width: Theme.sizeHeading; height: width; key: page.course.AttributePicture }
      Label { objectName: "courseName"; anchors.verticalCenter: parent.verticalCenter; text: page.course.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
    }
  }
  List {
    id: strip
    objectName: "stages"
    readonly property real cell: Math.max(240, (width - 7 * Theme.gapL) / 6)
    anchors { left: parent.left; right: parent.right; top: label.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    across: true
    spacing: Theme.gapL
    paper: Theme.transparent
    rows: page.course.Stages
    delegate: SimulateStage {
      id: cell
      required property var row
      required property int index
      objectName: "stage"
      width: strip.cell
      height: strip.height - Theme.gapXL
      stage: row
      isReached: index < page.course.Reached
      isFirst: index === 0
      onClicked: act("Select", index)
      onRewardPicked: act("OpenReward")
    }
  }
}
