import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Small
  onPressed: button => act("Press", button)
  Column {
    anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; margins: Theme.gapL }
    spacing: Theme.gapS
    Lead { objectName: "title"; height: implicitHeight + Theme.gapL; text: vm.Title; weight: Theme.bold }
    Repeater {
      model: vm.Rows
      StatusRow { required property var row; width: parent.width; status: row }
    }
  }
}
