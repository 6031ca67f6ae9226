import QtQuick
import Game
import "../kit"

// Lies over the picture of a story that is still closed, and says what opens it.
Box {
  id: cover
  property string text
  default property alias content: words.data

  color: Theme.backdrop
  Column {
    id: words
    anchors.centerIn: parent
    width: parent.width - 2 * Theme.gapM
    spacing: Theme.gapS
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "lock"; size: Theme.sizeTitle; color: Theme.paper }
    Label {
      objectName: "lockText"
      width: parent.width
      align: Label.Center
      wrap: true
      text: cover.text
      size: Theme.sizeNote
      weight: Theme.bold
      color: Theme.inkOnColor
    }
  }
}
