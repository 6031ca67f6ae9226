import QtQuick
import Game
import "../kit"
import "stage"

// A story is told: a stage, and what is said in front of it. One touch anywhere leads on.
Item {
  id: scenario
  anchors.fill: parent
  readonly property bool isBare: vm.IsScreenOnly && !(vm.Choice.FrameId > 0)

  ScenarioStage { objectName: "stage" }

  Touch {
    objectName: "advance"
    sound: ""
    anchors.fill: parent
    isWayBack: vm.IsLoading
    // One turn of the wheel does one thing, however far it goes.
    property bool turning: false
    onClicked: act("Advance")
    onTurned: steps => {
      if (!turning && !scenario.isBare) act(steps > 0 ? "OpenHistory" : "Advance")
      turning = true
      rest.restart()
    }
    Timer { id: rest; interval: 200; onTriggered: parent.turning = false }
  }

  Item {
    anchors.fill: parent
    opacity: scenario.isBare ? 0 : 1
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
    ScenarioChoices {
      question: vm.Choice
      below: speech.height
      isAsked: vm.Line.AtEnd || !vm.Line.Text
      onChosen: selection => act("PostBranchSelection", selection)
      onHurried: act("Advance")
    }
    ScenarioText {
      id: speech
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
      line: vm.Line
      plate: vm.Plate
      box: vm.Box
    }
    ScenarioMenu {
      anchors { right: parent.right; top: parent.top; margins: Theme.gapXL }
      switches: vm.Menu
      onChosen: what => act(what)
    }
  }

  ScenarioFade { objectName: "fade" }
  LoadingSign { objectName: "waiting"; isOverPage: true; visible: vm.IsLoading }

  Loader {
    anchors.fill: parent
    active: vm.IsHistoryOpen
    sourceComponent: ScenarioBacklog {
      lines: vm.History
      onHeard: line => act("PlayHistoryVoice", line)
      onResumed: frame => act("JumpTo", frame)
      onClosed: act("CloseHistory")
    }
  }
}
