import QtQuick
import Game
import "../kit"

// What an afternoon together has changed: the friend on her poster, and the bar that fills up level by level.
FreeWindow {
  id: view
  sheet: board
  readonly property var result: vm.Model
  readonly property var steps: result.Steps

  property int step: -1
  function fill(next) {
    step = next
    if (next >= steps.length) return
    let part = steps.get(next)
    gauge.reached = part.From
    filling.from = part.From
    filling.to = part.To
    filling.duration = 1000 / steps.length
    run.restart()
  }
  onResultChanged: fill(0)
  Component.onCompleted: fill(0)
  SequentialAnimation {
    id: run
    PauseAnimation { duration: 100 }
    NumberAnimation { id: filling; target: gauge; property: "reached"; easing.type: Easing.OutQuad }
    onFinished: view.fill(view.step + 1)
  }

  Panel {
    id: board
    anchors.centerIn: parent
    width: 1240
    height: 700
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    LoveEventCard {
      id: friend
      anchors { left: parent.left; verticalCenter: parent.verticalCenter; leftMargin: Theme.gapXXL }
      card: view.result.Card
      figure: view.visible ? view.result.Figure : ""    // she comes anew each time
      trigger: view.result.IsPerfect ? "VictoryIn" : "Delighted"
    }
    Column {
      anchors { left: friend.right; right: parent.right; verticalCenter: parent.verticalCenter; margins: Theme.gapXXL }
      spacing: Theme.gapL
      Label {
        objectName: view.result.IsPerfect ? "perfectResultTextObject" : "normalResultTextObject"
        width: parent.width
        align: Label.Center
        text: view.result.IsPerfect ? "最高の放課後！" : "楽しい放課後でした"
        size: Theme.sizeHeading
        weight: Theme.heavy
        color: view.result.IsPerfect ? Theme.tones.accent.deep : Theme.tones.primary.deep
      }
      Label { objectName: "afficationPointText"; width: parent.width; align: Label.Center; text: view.result.Point; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
      ProgressBar {
        id: gauge
        property real reached: 0
        width: parent.width
        height: Theme.sizeLarge
        tone: "accent"
        glides: false
        amount: reached
      }
      Label { objectName: "afficationLevelText"; width: parent.width; align: Label.Center; text: view.result.Level; weight: Theme.heavy; color: Theme.ink }
      Label { objectName: "limitText"; visible: view.result.IsAtLimit; width: parent.width; align: Label.Center; text: "親愛度は上限に達しています"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkRed }
    }
  }
  Effect { anchors.centerIn: parent; key: "VE/powerup"; visible: vm.PlayEffect }
  Touch { objectName: "closeButton"; isWayBack: true; anchors.fill: parent; onClicked: act("Close") }
}
