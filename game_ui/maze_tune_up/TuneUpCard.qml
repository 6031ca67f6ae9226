import QtQuick
import Game
import "../icons"
import "../kit"

// Something to be raised or bought. What a press has brought rises from it once.
Card {
  id: cell
  property var card
  property var store  // knows which presses have been shown
  readonly property int burst: card.Rise.Number
  readonly property string cover: ({MaxLevel: "LvMAX", Shortage: "強化素材不足"})[card.Refusal] ?? ""

  objectName: "tuneUp"
  onClicked: act("TuneUp.ShowInfo", card.Id)
  paper.border: card.ShowInfo ? Theme.frame : Theme.lineWidth
  paper.borderColor: card.ShowInfo ? Theme.fukushia : Theme.line

  // ---- What the last press brought
  property bool isRising: false
  property real run: 0  // full bars
  function rise() {
    if (burst <= store.seen) return
    store.seen = burst
    let way = card.Rise.Laps + card.Progress - card.Rise.From
    running.from = card.Rise.From
    running.to = card.Rise.Laps + card.Progress
    running.duration = 1000 * Math.max(1, way * 0.125)
    isRising = true
    running.restart()
    fading.interval = 900 + 100 * card.Rise.Gains.length
    fading.restart()
  }
  onBurstChanged: rise()
  NumberAnimation { id: running; target: cell; property: "run" }
  Timer { id: fading; onTriggered: cell.isRising = false }

  ThingIcon { id: icon; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: 116; height: width; icon: cell.card.Icon }
  Icon { anchors { right: icon.right; top: icon.top; margins: -Theme.gapXS } visible: cell.card.ShowUp; name: "up"; size: Theme.sizeLarge; color: Theme.tones.good.bottom }
  Column {
    anchors { left: icon.right; right: parent.right; top: parent.top; leftMargin: Theme.gapM; rightMargin: Theme.gapM; topMargin: Theme.gapS }
    spacing: Theme.gapXS
    Label { width: parent.width; text: cell.card.Name; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.ink }
    Label { objectName: "statusText"; width: parent.width; text: cell.card.StatusText; size: Theme.sizeNote; weight: Theme.bold; color: cell.card.IsAtEnd ? Theme.inkFaint : Theme.inkBlue }
    Item {
      width: parent.width
      height: Theme.sizeNote
      visible: cell.card.Progress !== null
      Label { id: next; anchors.verticalCenter: parent.verticalCenter; text: "NEXT"; size: Theme.sizeNote; weight: Theme.heavy; color: Theme.inkSoft }
      ProgressBar {
        anchors { left: next.right; right: parent.right; leftMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
        height: Theme.gapM
        glides: false
        amount: running.running ? cell.run % 1 : cell.card.Progress ?? 0
      }
    }
  }
  Button {
    id: button
    readonly property bool isRefused: cell.card.Refusal !== "None"
    objectName: "upgradeButton"
    anchors { left: icon.right; right: parent.right; bottom: parent.bottom; leftMargin: Theme.gapM; rightMargin: Theme.gapM; bottomMargin: Theme.gapS }
    height: Theme.touchSmall
    size: Theme.sizeSmall
    tone: cell.card.IsCalm ? "plain" : "primary"
    dimmed: isRefused
    sound: isRefused ? "ok" : "enhance_tuneup"
    text: cell.cover ? "" : cell.card.ButtonText + "  " + cell.card.Cost
    picture: cell.cover ? "" : vm.Screen.OrePicture
    onClicked: act("TuneUp.Upgrade", cell.card.Id)
  }
  Box {
    anchors { fill: button; bottomMargin: Theme.edge }
    visible: cell.cover !== ""
    radius: Theme.roundEnds
    color: cell.card.IsAtEnd ? Theme.inkOrange : Theme.inkGreen
    Label { anchors.centerIn: parent; text: cell.cover; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.inkOnColor }
  }

  Icon {
    id: mark
    anchors.horizontalCenter: button.horizontalCenter
    y: button.y - 40 * rising
    visible: cell.isRising && cell.card.Rise.Laps > 0
    property real rising: 0
    name: "rise"
    size: Theme.sizeHeading
    color: Theme.tones.good.bottom
    opacity: Math.sin(Math.PI * Math.min(1, rising / 2))
    NumberAnimation on rising { running: mark.visible; from: 0; to: 2; duration: 800 }
  }
  Repeater {
    model: cell.isRising ? cell.card.Rise.Gains : []
    Label {
      id: gain
      required property var modelData
      required property int index
      property real rising: 0
      x: modelData.X * (cell.width - width)
      y: modelData.Y * (cell.height - height) - 40 * rising
      z: 1
      scale: modelData.Scale
      text: modelData.Text
      weight: Theme.heavy
      color: Theme.tones.good.deep
      outline: Theme.paper
      outlineWidth: 0.16
      opacity: Math.sin(Math.PI * Math.min(1, rising / 2))
      SequentialAnimation on rising {
        PauseAnimation { duration: 100 * Math.max(0, gain.index) }
        NumberAnimation { from: 0; to: 2; duration: 800 }
      }
    }
  }
}
