import QtQuick
import Game
import "../game_ui/icons"
import "../game_ui/kit"

ModalWindow {
  id: window
  title: ({Ui: "UIアセット", Illust: "イラストアセット", Spine: "Spineアセット"})[vm.Type]
  size: ModalWindow.Large
  okText: ""
  cancelText: "閉じる"
  onCancel: act("Close")

  Row {
    id: lists
    height: parent.height
    spacing: Theme.gapXL
    SearchList { width: 340; height: lists.height; itemName: "group"; title: "グループ"; list: vm.Places; onSearched: text => act("Places.Search", text); onPicked: index => act("Places.Pick", index) }
    SearchList { width: 340; height: lists.height; itemName: "key"; title: "キー"; list: vm.Keys; onSearched: text => act("Keys.Search", text); onPicked: index => act("Keys.Pick", index) }
  }
  Item {
    id: view
    anchors { left: lists.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapXL }
    clip: true
    Picture {
      id: picture
      objectName: "displayImage"
      anchors.centerIn: parent
      visible: vm.Type !== "Spine"
      key: vm.Type === "Spine" ? "" : vm.DisplayKey
      scale: Math.min(1, (vm.Type === "Illust" ? view.width * 0.5 : view.width) / Math.max(1, implicitWidth), (view.height - Theme.touch) / Math.max(1, implicitHeight))
    }
    Label { objectName: "textureInfoText"; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } visible: vm.Type === "Ui" && vm.DisplayKey !== ""; text: "サイズ：" + picture.implicitWidth + "*" + picture.implicitHeight; size: Theme.sizeSmall; weight: Theme.bold }
    ThingIcon { anchors { left: parent.left; bottom: parent.bottom } visible: vm.HasIcon; width: 2 * Theme.tile; height: width; icon: vm.Icon }
    SearchList { anchors.right: parent.right; visible: vm.Type === "Illust"; width: 260; height: parent.height; itemName: "shape"; title: "形"; list: vm.Shapes; onSearched: text => act("Shapes.Search", text); onPicked: index => act("Shapes.Pick", index) }
    Figure { x: parent.width / 2; y: parent.height * 0.97; scale: 0.5; visible: vm.Type === "Spine"; key: vm.Type === "Spine" ? vm.DisplayKey : ""; trigger: vm.Trigger }
    Button { objectName: "nextAnimationButton"; anchors { right: parent.right; bottom: parent.bottom } visible: vm.Type === "Spine" && vm.DisplayKey !== ""; tone: "plain"; icon: "forward"; text: vm.Trigger; onClicked: act("NextAnimation") }
  }
}
