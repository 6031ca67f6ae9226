import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  okReady: vm.CostumeArgs.length > 0
  onPressed: button => act("Press", button)

  Grid {
    id: list
    objectName: "scrollView"
    anchors.fill: parent
    centers: true
    rows: vm.CostumeArgs
    emptyText: "選べる衣装がありません"
    delegate: Item {
      required property var row
      required property int index
      width: list.cellWidth
      height: list.cellHeight
      IconCard {
        objectName: "costume"
        anchors.centerIn: parent
        icon: row
        onClicked: act("SelectCard", index)
      }
    }
  }
}
