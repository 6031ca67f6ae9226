import QtQuick
import Game

// The rings of a binder, across the upper edge of a page.
Row {
  id: rings
  property int count: 4
  property real space: 273
  height: 52
  spacing: space - 22
  Repeater {
    model: rings.count
    Item {
      width: 22
      height: rings.height
      Box { x: 2; y: 28; width: 18; height: 18; radius: Theme.roundEnds; color: Theme.hole }
      Box {
        width: 22
        height: 40
        radius: Theme.roundEnds
        color: Theme.metal
        colorTo: Theme.metalTo
        across: true
        lift: Theme.liftLow
        shadow: Theme.shade
        shine: 0.8
      }
    }
  }
}
