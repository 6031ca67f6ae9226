import QtQuick
import Game

// The sentence with which a window begins: what it asks, or what has happened.
Label {
  width: parent?.width ?? 0
  align: Label.Center
  wrap: true
  size: Theme.sizeLarge
  lineHeight: 1.5
}
