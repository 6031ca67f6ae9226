import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: list.y + list.needs
  onPressed: button => act("Press", button)
  Lead { id: goal; objectName: "bodyText"; text: vm.BodyText }
  List {
    id: list
    anchors { top: goal.bottom; topMargin: Theme.gapL; bottom: parent.bottom; left: parent.left; right: parent.right }
    rows: vm.Cards
    emptyText: "到達者がいません"
    delegate: RankCard {
      required property var row
      required property int index
      objectName: "rankCard"
      width: ListView.view.width
      place: row
      onClicked: act("OpenUserProfileWindow", index)
    }
  }
}
