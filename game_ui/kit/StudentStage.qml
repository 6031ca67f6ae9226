import QtQuick
import Game

// The place where one student stands, who can be swiped to those before and after her. Some stand free; others bring a
// scene of their own, which lies in a frame.
//
//   StudentStage { figure: vm.Figure; canTurn: vm.CanTurn; onTurned: by => act("Turn", by) }
Swipe {
  id: stage
  property var figure  // Key, Trigger, IsScene, and IsNear for those who are to be seen from the waist up
  property bool canTurn: false
  property int from: 1
  property int joys: 0  // she rejoices each time when there is one more
  signal turned(int by)
  function turn(by) { from = by; turned(by) }
  objectName: "swipeablePanel"
  onSwiped: by => { if (canTurn) turn(by) }

  onJoysChanged: if (joys > 0) joy = joys % 2 ? "Animation_4_In" : "SecondCameraIn"
  onFigureChanged: joy = ""
  property string joy

  // When she leaps we step back, so that she stays in the picture.
  readonly property string deed: joy || figure.Trigger || ""
  property real distance: 1
  onDeedChanged: if (["Animation_4_In", "SecondCameraIn", "Delighted"].includes(deed)) leaping.restart()
  SequentialAnimation {
    id: leaping
    NumberAnimation { target: stage; property: "distance"; to: 0.82; duration: Theme.brisk; easing.type: Easing.OutQuad }
    PauseAnimation { duration: 900 }
    NumberAnimation { target: stage; property: "distance"; to: 1; duration: 900; easing.type: Easing.InOutSine }
  }

  Box {
    anchors { fill: parent; margins: Theme.gapS }
    visible: stage.figure.IsScene
    radius: Theme.radiusXL
    color: Theme.skyTop
    colorTo: Theme.skyBottom
    border: Theme.edge
    borderColor: Theme.paper
    lift: Theme.liftCard
    shadow: Theme.shade
  }
  Item {
    anchors { fill: parent; margins: Theme.gapS + Theme.edge }
    clip: stage.figure.IsScene
    Figure {
      id: student
      objectName: "figure"
      x: parent.width / 2
      y: stage.figure.IsNear ? parent.height * 0.3 : stage.figure.IsScene ? parent.height / 2 : parent.height - Theme.gapS
      scale: stage.figure.IsScene ? parent.height / Theme.stageHeight * (stage.figure.IsNear ? 1.9 : 1.06) : parent.height / 1300
      key: stage.figure.Key
      trigger: stage.deed
      transform: [
        Scale { xScale: stage.distance; yScale: stage.distance; origin.y: stage.figure.IsScene ? parent.height / 2 / scale : 0 },
        Translate { id: entrance }
      ]
      onKeyChanged: arriving.restart()
    }
  }
  LoadingSign { visible: student.isComing }
  NumberAnimation {
    id: arriving
    target: entrance
    property: "x"
    from: 160 * stage.from
    to: 0
    duration: 300
    easing.type: Easing.OutQuint
  }
  Arrows {
    anchors { fill: parent; margins: Theme.gapM }
    canGoBack: stage.canTurn
    canGoOn: stage.canTurn
    onTurned: by => stage.turn(by)
  }
}
