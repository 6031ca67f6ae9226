import QtQuick
import Game
import "../icons"
import "../kit"

ListPage {
  id: page
  tools: SectionTitle {
    width: parent.width
    text: "メンバー"
    Label { objectName: "memberCountText"; visible: !vm.IsLost; text: "<size=40>" + vm.MemberCount + "</size>/" + vm.MemberMaxCount; size: Theme.sizeText; weight: Theme.bold }
  }
  rows: vm.Members
  few: 3
  isLost: vm.IsLost
  delegate: MemberCell {
    id: cell
    required property var row
    objectName: "member"
    width: ListView.view.width
    member: row
    onAvatarPicked: act("OpenProfile", row.UserCode)
    Repeater {
      model: cell.row.Supports
      ThingIcon { required property var modelData; width: Theme.touchLarge; height: width; icon: modelData }
    }
    Label {
      objectName: "lastPlayed"
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchLarge + Theme.gapM
      align: Label.Center
      text: cell.row.LastPlayed
      size: Theme.sizeSmall
      weight: Theme.bold
      color: cell.row.LastPlayed === "ONLINE" ? Theme.inkPink : Theme.inkSoft
    }
  }
}
