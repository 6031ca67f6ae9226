import QtQuick
import "../kit"

ModalWindow {
  title: "生徒詳細"
  okText: ""
  cancelText: ""
  size: ModalWindow.Large
  onCancel: act("CloseWindow")
  CharacterSheet { anchors.fill: parent }
  NewRarity { show: vm.Info.NewRarity; figure: vm.Figure }
}
