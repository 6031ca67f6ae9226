import QtQuick
import Game
import "../kit"

// Which kinds of help a skill is: those that it is not are pale.
Box {
  property alias text: words.text
  width: words.width + 2 * Theme.gapL
  height: Theme.sizeHeading
  radius: Theme.roundEnds
  color: Theme.phone
  colorTo: Theme.phoneTo
  Label { id: words; anchors.centerIn: parent; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.paper }
}
