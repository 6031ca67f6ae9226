import QtQuick
import Game
import "../kit"

// What has been done is stamped.
Box {
  implicitWidth: word.implicitWidth + 2 * Theme.gapL
  implicitHeight: Theme.touchSmall
  radius: Theme.radiusS
  color: Theme.paper
  colorTo: Theme.paper
  border: Theme.frame
  borderColor: Theme.tones.danger.bottom
  rotation: -8
  Label { id: word; anchors.centerIn: parent; text: "CLEAR"; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.tones.danger.bottom }
}
