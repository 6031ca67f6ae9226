import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.y + list.needs
  onPressed: button => act("Press", button)

  ThingIcon { id: item; anchors.horizontalCenter: parent.horizontalCenter; icon: vm.Model.Icon }
  List {
    id: list
    anchors { top: item.bottom; topMargin: Theme.gapL; bottom: parent.bottom; left: parent.left; right: parent.right }
    rows: vm.Model.Rows
    delegate: Item {
      required property var row
      width: ListView.view.width
      height: Theme.touch
      Label { width: parent.width * 0.44; height: parent.height; text: row.Name; size: Theme.sizeSmall; weight: Theme.bold; overflow: Label.Marquee }
      Label { x: parent.width * 0.45; width: parent.width * 0.35; height: parent.height; align: Label.Center; text: row.Value; size: Theme.sizeSmall }
      Label { anchors.right: parent.right; width: parent.width * 0.18; height: parent.height; align: Label.Right; text: row.Rate; weight: Theme.heavy; color: Theme.inkBlue }
      Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
    }
  }
}
