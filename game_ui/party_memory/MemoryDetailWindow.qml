import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "メモリー詳細"
  okText: ""
  cancelText: ""
  size: ModalWindow.Large
  onCancel: act("CloseWindow")

  Poster {
    objectName: "memoryImage"
    width: parent.width * 0.58
    height: parent.height
    radius: Theme.radiusL
    key: vm.Model.Picture
  }
  MemorySheet { anchors { right: parent.right } width: parent.width * 0.42 - Theme.gapXL; height: parent.height }
}
