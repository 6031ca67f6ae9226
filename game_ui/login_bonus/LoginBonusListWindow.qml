import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  onPressed: button => act("Press", button)
  List {
    objectName: "bonuses"
    anchors.fill: parent
    rows: vm.Cells
    emptyText: "開催中のログインボーナスはありません"
    delegate: BannerCard {
      required property var row
      required property int index
      width: ListView.view.width
      picture: row.Banner
      text: row.Name
      remaining: row.RemainingDate
      badge: row.Badge
      onClicked: act("OpenLoginBonusWindow", index)
    }
  }
}
