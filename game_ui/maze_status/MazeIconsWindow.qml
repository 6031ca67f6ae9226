import QtQuick
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: grid.needs
  onPressed: button => act("Press", button)
  Grid {
    id: grid
    anchors.fill: parent
    rows: vm.Icons
    delegate: Item {
      required property var row
      width: grid.cellWidth
      height: GridView.view.cellHeight
      ThingIcon { objectName: "icon"; anchors.horizontalCenter: parent.horizontalCenter; icon: row }
    }
  }
}
