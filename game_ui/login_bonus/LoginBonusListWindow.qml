import QtQuick
import Game
import "../kit"

ListWindow {
  rows: vm.Cells
  emptyText: "開催中のログインボーナスはありません"
  delegate: BannerCard {
    required property var row
    required property int index
    x: (ListView.view.width - width) / 2
    width: 660
    picture: row.Banner
    text: row.Name
    remaining: row.RemainingDate
    badge: row.Badge
    onClicked: act("OpenLoginBonusWindow", index)
  }
}
