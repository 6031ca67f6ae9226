import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  title: vm.Caption
  size: vm.Lines > 1 || vm.HasOffers ? ModalWindow.Medium : ModalWindow.Small
  okText: "OK"
  cancelText: "キャンセル"
  onOk: act("Finish")
  onCancel: act("Cancel")
  TextField { objectName: "inputField"; anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter } visible: vm.Lines === 1 && !vm.HasOffers; counts: false; placeholder: vm.PlaceHolder; text: vm.Typed; onEdited: text => act("Write", text) }
  TextArea { objectName: "inputArea"; anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter } visible: vm.Lines > 1; lines: vm.Lines; counts: false; placeholder: vm.PlaceHolder; text: vm.Typed; onEdited: text => act("Write", text) }
  SearchList { anchors.fill: parent; visible: vm.HasOffers; itemName: "offer"; title: vm.PlaceHolder; list: vm.Offers; onSearched: text => act("Write", text); onPicked: index => act("Offers.Pick", index) }
}
