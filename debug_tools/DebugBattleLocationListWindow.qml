import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  title: "バトルの場所"
  size: ModalWindow.Large
  okText: ""
  cancelText: "閉じる"
  onCancel: act("Close")
  Row {
    id: columns
    anchors.fill: parent
    spacing: Theme.gapXXL
    readonly property real part: (width - 2 * spacing) / 3
    SearchList { width: columns.part; height: columns.height; itemName: "category"; title: "種類"; list: vm.Categories; onSearched: text => act("Categories.Search", text); onPicked: index => act("Categories.Pick", index) }
    SearchList { width: columns.part; height: columns.height; itemName: "location"; title: "マップ"; list: vm.Locations; onSearched: text => act("Locations.Search", text); onPicked: index => act("Locations.Pick", index) }
    SearchList { width: columns.part; height: columns.height; itemName: "node"; title: "クエスト"; list: vm.Nodes; onSearched: text => act("Nodes.Search", text); onPicked: index => act("Nodes.Pick", index) }
  }
}
