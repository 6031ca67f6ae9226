import QtQuick
import Game
import "../icons"
import "../kit"

// A day with its reward, as on a stamp card.
Touch {
  id: day
  property var cell
  property bool selected: false
  property real size: Theme.touchLarge
  property bool shows: true  // its reward can be looked at
  implicitWidth: size
  implicitHeight: size + Theme.sizeNote * 1.8
  scale: pressed && shows ? 0.95 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  Box {
    width: parent.width
    height: Theme.sizeNote * 1.6
    radius: Theme.roundEnds
    readonly property var tone: day.cell.CanReceiveReward ? Theme.tones.primary : Theme.tones.plain
    color: tone.top
    colorTo: tone.bottom
    Label {
      objectName: "dayText"
      anchors.centerIn: parent
      width: parent.width - Theme.gapS
      align: Label.Center
      text: day.cell.CanReceiveReward ? "受取可" : "DAY" + day.cell.DayCount
      size: Theme.sizeNote
      weight: Theme.bold
      color: parent.tone.text
    }
  }
  Repeater {
    model: day.cell.Icons.slice(0, 1)
    ThingIcon {
      required property var modelData
      y: Theme.sizeNote * 1.8
      width: day.size
      height: day.size
      icon: modelData
    }
  }
  Box {
    visible: day.selected
    anchors { fill: parent; margins: -Theme.gapXS }
    radius: Theme.radiusM
    border: Theme.frame
    borderColor: Theme.azure
  }
}
