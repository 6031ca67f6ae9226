import QtQuick
import Game

// A sheet of paper that is as high as what stands on it, one thing below the other.
Panel {
  id: panel
  property real margin: Theme.gapL
  property alias spacing: lines.spacing
  default property alias content: lines.data

  height: lines.height + 2 * margin
  Touch { anchors.fill: parent }    // what lies behind it cannot be touched
  Column {
    id: lines
    anchors { left: parent.left; right: parent.right; top: parent.top; margins: panel.margin }
    spacing: Theme.gapM
  }
}
