import QtQuick
import Game

// A heading, underlined with a highlighter. What belongs to it can stand on its right.
Item {
  id: title
  property string text
  property string note
  default property alias content: right.data
  implicitWidth: words.width + Theme.gapL
  implicitHeight: Theme.sizeTitle * 1.5

  Box {
    anchors {
      left: words.left
      right: words.right
      leftMargin: -Theme.gapXS
      rightMargin: -Theme.gapS
      bottom: words.bottom
      bottomMargin: Theme.gapXS
    }
    height: Theme.gapM
    radius: Theme.gapXS
    color: Theme.marker
  }
  Label {
    id: words
    anchors.verticalCenter: parent.verticalCenter
    x: Theme.gapS
    text: title.text
    size: Theme.sizeLarge
    weight: Theme.heavy
    color: Theme.ink
  }
  Label {
    anchors {
      left: words.right
      leftMargin: Theme.gapL
      right: right.left
      baseline: undefined
      verticalCenter: parent.verticalCenter
    }
    text: title.note
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
  Row { id: right; anchors { right: parent.right; verticalCenter: parent.verticalCenter } spacing: Theme.gapM }
}
