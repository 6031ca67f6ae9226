import QtQuick
import Game

// A round sticker: "!" or a count. Nothing is shown without a text.
Box {
  id: badge
  property string text
  visible: text
  implicitWidth: Math.max(implicitHeight, sign.implicitWidth + Theme.gapM)
  implicitHeight: Theme.sizeNote * 1.8
  radius: Theme.roundEnds
  color: Theme.tones.danger.top
  colorTo: Theme.tones.danger.bottom
  border: 3
  borderColor: Theme.paper
  lift: Theme.liftLow
  shadow: Theme.shade
  Label {
    id: sign
    anchors.centerIn: parent
    text: badge.text
    size: Theme.sizeNote
    weight: Theme.heavy
    color: Theme.inkOnColor
  }
  onVisibleChanged: if (visible) pop.restart()
  NumberAnimation on scale { id: pop; from: 0; to: 1; duration: Theme.calm; easing.type: Theme.spring }
}
