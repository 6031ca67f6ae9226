import QtQuick
import Game

// `ProgressBar { amount: 0.4; text: "40 / 100" }`
Box {
  id: bar
  property real amount: 0
  property string text
  property string tone: "primary"
  property bool glides: true  // to a new amount by itself
  readonly property real shown: width > 0 ? filled.width / width : 0  // on its way there
  implicitWidth: 480
  implicitHeight: text ? Theme.sizeLarge : Theme.gapM
  radius: Theme.roundEnds
  color: Theme.line
  colorTo: Theme.desk
  Box {
    id: filled
    width: bar.amount > 0 ? Math.max(parent.height, parent.width * Math.min(1, bar.amount)) : 0
    height: parent.height
    radius: Theme.roundEnds
    color: Theme.tones[bar.tone].top
    colorTo: Theme.tones[bar.tone].bottom
    shine: 0.4
    Behavior on width { enabled: bar.glides; NumberAnimation { duration: Theme.slow; easing.type: Theme.settle } }
  }
  Label {
    anchors.centerIn: parent
    text: bar.text
    size: Theme.sizeNote
    weight: Theme.heavy
    color: Theme.ink
    outline: Theme.paper
    outlineWidth: 0.12
  }
}
