import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  title: "敵アセット"
  size: ModalWindow.Large
  okText: ""
  cancelText: "閉じる"
  onCancel: act("Close")
  SearchList { id: list; width: 520; height: parent.height; itemName: "enemy"; title: "敵"; list: vm.Enemies; onSearched: text => act("Enemies.Search", text); onPicked: index => act("Enemies.Pick", index) }
  Touch {
    id: view
    property int scaling: 35
    property int scalingBefore: 35
    anchors { left: list.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapXL }
    clip: true
    sound: ""
    onDown: scalingBefore = scaling
    onDragged: moved => scaling = Math.max(1, Math.min(300, scalingBefore + moved.x / 50))
    Figure { objectName: "spineParent"; x: parent.width / 2; y: parent.height * 0.3; scale: view.scaling / 100; key: vm.Figure }
    Label { objectName: "displayAssetId"; text: vm.AssetId && "AssetId:" + vm.AssetId; size: Theme.sizeText; weight: Theme.bold }
    TextField {
      objectName: "scaleInput"
      anchors { right: parent.right; bottom: parent.bottom }
      width: Theme.card
      align: TextInput.AlignHCenter
      replaces: true
      text: view.scaling
      onEdited: text => { if (/^[+-]?\d+$/.test(text)) view.scaling = Number(text) }
    }
  }
}
