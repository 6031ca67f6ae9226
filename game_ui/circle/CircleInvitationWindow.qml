import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: list.y + list.needs
  onPressed: button => act("Press", button)
  Button {
    id: help
    objectName: "informationButton"
    anchors.right: parent.right
    height: Theme.touchSmall
    size: Theme.sizeSmall
    tone: "quiet"
    icon: "question"
    text: "加入手順"
    onClicked: act("OpenJoiningProcedure")
  }
  List {
    id: list
    objectName: "invitations"
    anchors { fill: parent; topMargin: help.height + Theme.gapM }
    rows: vm.Invitations
    isLost: vm.IsLost
    emptyText: "現在勧誘はありません"
    delegate: CircleCell {
      required property var row
      width: ListView.view.width
      circle: row
      canAsk: false
    }
  }
}
