import QtQuick
import Game

// A line that a `Typewriter` writes. Its words stand where they will be from the first letter on.
Label {
  property var line: ({})
  text: line.Text ?? ""
  visibleLength: line.Visible ?? -1
  wrap: true
  align: Label.Left
  verticalAlign: Label.Top
}
