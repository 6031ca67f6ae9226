import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: board.y + board.needs
  onPressed: button => act("Press", button)
  Lead { id: lead; height: implicitHeight + Theme.gapM; text: "この顔ぶれで、まとめて活動を始めます" }
  Grid {
    id: board
    objectName: "scrollView"
    anchors { left: parent.left; right: parent.right; top: lead.bottom; bottom: parent.bottom }
    cell: Qt.size(560, 284)
    gap: Theme.gapL
    rows: vm.Jobs
    delegate: Item {
      required property var row
      width: board.cellWidth
      height: board.cellHeight
      VolunteerJob { y: Theme.gapM; width: parent.width; job: row; sound: "" }
    }
  }
}
