import QtQuick
import Game

// The daylight behind every page that brings no picture of its own.
Box {
  anchors.fill: parent
  color: Theme.skyTop
  colorTo: Theme.skyBottom
}
