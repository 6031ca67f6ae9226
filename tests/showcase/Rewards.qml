import QtQuick
import Game
import "../../game_ui/kit"

ModalWindow {
  title: "報酬を受け取りました"
  size: ModalWindow.Medium
  cancelText: "閉じる"
  onCancel: showcase.opened = ""
  Grid {
    anchors.fill: parent
    rows: vm.Items
    delegate: Item {
      required property var row
      width: GridView.view.cellWidth - Theme.gapM
      height: GridView.view.cellHeight
      Card {
        anchors.centerIn: parent
        badge: row.Badge ?? ""
        Picture { anchors { fill: parent; margins: Theme.gapXS } key: row.Picture; radius: Theme.radiusM }
        Label {
          anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapS }
          text: "×" + row.Count
          weight: Theme.heavy
          color: Theme.ink
          outline: Theme.paper
          outlineWidth: 0.16
        }
      }
    }
  }
}
