import QtQuick
import Game
import "../kit"

ListWindow {
  id: window
  size: ModalWindow.Large
  rows: vm.Parties
  isLost: vm.IsLost
  emptyText: vm.IsSaved ? "保存できる編成がありません" : "クリアした編成はまだありません"
  delegate: PartyCell {
    id: cell
    required property var row
    objectName: "party"
    width: ListView.view.width
    party: row
    onAvatarPicked: act("OpenProfile", row.Id)
    onBuffPicked: act("OpenBuffDetail", row.Id)
    onRenamed: name => act("Rename", row.Id, name)

    component Tool: Button {
      width: 216
      height: 56
      size: Theme.sizeSmall
    }
    Tool {
      objectName: "LoadPartyButton"
      icon: "download"
      text: "呼び出し"
      dimmed: !cell.row.CanLoad
      onClicked: act("Load", cell.row.Id)
    }
    Tool {
      objectName: "SavePartyButton"
      visible: vm.IsSaved
      tone: "plain"
      icon: "upload"
      text: "保存"
      dimmed: !cell.row.CanSave
      onClicked: act("Save", cell.row.Id)
    }
    Tool {
      objectName: "EditButton"
      visible: vm.IsSaved
      opacity: cell.isNaming ? 0 : 1    // whoever leaves the name has written it
      enabled: !cell.isNaming
      tone: "quiet"
      icon: "edit"
      text: "名前"
      onClicked: cell.isNaming = true
    }
    Tool {
      objectName: "ProfileButton"
      visible: !vm.IsSaved
      tone: "plain"
      icon: "user"
      text: "プロフィール"
      onClicked: act("OpenProfile", cell.row.Id)
    }
  }
}
