import QtQuick
import Game
import "../kit"

// A value before and after a rise, and what lies between them.
Item {
  id: line
  property var status
  property int size: Theme.sizeLarge
  implicitHeight: 2 * size

  Label {
    anchors { left: parent.left; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.26
    text: line.status.Head
    size: Theme.sizeSmall
    weight: Theme.bold
    color: Theme.inkSoft
  }
  Label {
    objectName: "beforeText"
    anchors { right: arrow.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.2
    align: Label.Right
    text: line.status.BeforeText
    size: line.size * 0.9
    weight: Theme.bold
    color: Theme.inkSoft
  }
  Icon { id: arrow; x: parent.width * 0.52 - width / 2; anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeText; color: Theme.azure }
  Label {
    objectName: "afterText"
    anchors { left: arrow.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.2
    text: line.status.AfterText
    size: line.size
    weight: Theme.heavy
    color: Theme.ink
  }
  Label {
    objectName: "diffText"
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.19
    align: Label.Right
    text: line.status.DiffText
    size: Theme.sizeSmall
    weight: Theme.bold
    color: line.status.IsLess ? Theme.inkGreen : Theme.inkOrange
  }
  Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
}
