import QtQuick
import Game
import "../kit"

// What a skill does: all kinds stand here, and its own shine.
Box {
  property alias text: words.text
  visible: !!text
  implicitWidth: text ? words.implicitWidth + 2 * Theme.gapM : 0
  implicitHeight: Theme.sizeNote * 1.7
  radius: Theme.radiusS
  color: Theme.phone
  colorTo: Theme.phoneTo
  Label { id: words; anchors.centerIn: parent; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
}
