import QtQuick
import Game
import "../kit"

// A place: a medal with its ribbon for the first three, a number for all others.
Item {
  id: medal
  property int rank
  readonly property bool isBest: rank >= 1 && rank <= 3
  readonly property var metal: [Theme.gold, Theme.silver, Theme.bronze][rank - 1] ?? Theme.gold
  implicitWidth: Theme.touch
  implicitHeight: implicitWidth

  Repeater {
    model: medal.isBest ? 2 : 0
    Box {
      required property int index
      x: medal.width * (index ? 0.54 : 0.22)
      y: medal.height * 0.58
      width: medal.width * 0.24
      height: medal.height * 0.42
      radius: Theme.gapXS
      rotation: index ? -16 : 16
      color: Theme.tones.danger.top
      colorTo: Theme.tones.danger.bottom
    }
  }
  Box {
    visible: medal.isBest
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
    width: parent.width * 0.78
    height: width
    radius: Theme.roundEnds
    color: medal.metal.top
    colorTo: medal.metal.bottom
    border: Theme.frame
    borderColor: Theme.paper
    shine: 0.5
    lift: Theme.liftLow
    shadow: Theme.shade
    Label { anchors.centerIn: parent; text: medal.rank; size: medal.width * 0.44; weight: Theme.heavy; color: medal.metal.deep }
  }
  Label {
    visible: !medal.isBest
    anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
    align: Label.Center
    text: medal.rank
    size: Theme.sizeTitle
    weight: Theme.heavy
    color: Theme.inkSoft
  }
}
