import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.y + list.needs
  onPressed: button => act("Press", button)
  SectionTitle {
    id: head
    width: parent.width
    text: "ブロック中のプレイヤー"
    Label { objectName: "countText"; text: vm.CountText; weight: Theme.bold }
  }
  List {
    id: list
    objectName: "blocked"
    anchors { fill: parent; topMargin: head.height + Theme.gapM }
    rows: vm.BlockUserCellArgs
    emptyText: "ブロックリストはありません"
    delegate: Card {
      id: user
      required property var row
      objectName: "blockedUser"
      width: ListView.view.width
      height: Theme.touchLarge
      onClicked: act("Unblock", row.UserCode)
      ThingIcon { id: face; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: Theme.touch; height: width; icon: user.row.Icon }
      Label {
        anchors { left: face.right; leftMargin: Theme.gapM; right: word.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        text: user.row.Name
        weight: Theme.heavy
      }
      Label { id: word; anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } text: "解除する"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkBlue }
    }
  }
}
