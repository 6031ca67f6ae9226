import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: list.y + list.needs
  onPressed: button => act("Press", button)
  Lead { id: lead; text: "生徒たちのお手伝いのお礼です！" }
  List {
    id: list
    objectName: "helpers"
    anchors { fill: parent; topMargin: lead.height + Theme.gapM }
    rows: vm.Helpers
    emptyText: "受け取れるサークルポイントがありません"
    delegate: MemberCell {
      id: helper
      required property var row
      width: ListView.view.width
      member: row
      Repeater {
        model: helper.row.Rewards
        ThingIcon { required property var modelData; objectName: "rewardIcon"; width: Theme.touchLarge; height: width; icon: modelData }
      }
    }
  }
}
