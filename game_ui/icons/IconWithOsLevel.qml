import QtQuick
import Game
import "../kit"

// A student with a mark for each level that her OS has reached: `IconWithOsLevel { icon: row.Icon; osLevel: 3 }`.
// Without a level there is only the icon.
Item {
  id: student
  property alias icon: thing.icon
  property var osLevel
  property var levels: [1, 2, 3, 4, 5]  // those that have a mark
  implicitWidth: thing.implicitWidth
  implicitHeight: thing.implicitHeight + (marks.visible ? marks.height + Theme.gapS : 0)

  ThingIcon { id: thing; width: parent.width; height: width * implicitHeight / implicitWidth }
  Row {
    id: marks
    anchors { top: thing.bottom; topMargin: Theme.gapS; horizontalCenter: parent.horizontalCenter }
    visible: typeof student.osLevel === "number"
    spacing: Theme.gapXS
    Repeater {
      model: student.levels
      Icon {
        name: "star"
        size: Theme.sizeSmall
        color: student.osLevel >= modelData ? Theme.brightOrange : Theme.line
      }
    }
  }
}
