import QtQuick
import Game

// What a window says in a few sentences. Longer texts can be scrolled.
Scroll {
  id: message
  property string text
  Label {
    id: words
    x: Theme.gapL
    width: message.width - 2 * x
    height: Math.max(implicitHeight, message.height)
    align: Label.Center
    wrap: true
    text: message.text
    size: Theme.sizeLarge
    lineHeight: 1.6
  }
}
