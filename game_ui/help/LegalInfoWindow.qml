import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "各種表記"
  size: ModalWindow.Medium
  cancelText: "閉じる"
  onCancel: act("Leave")

  Tabs {
    id: pages
    anchors { top: parent.top; left: parent.left; right: parent.right }
    rows: ["利用規約", "権利表記", "プライバシーポリシー"]
    current: vm.Current
    onPicked: index => act("Pick", index)
  }
  SectionTitle { id: title; anchors { top: pages.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right } text: vm.Title }
  Scroll {
    topic: vm.Text
    anchors { top: title.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
    Label { width: parent.width; wrap: true; text: vm.Text; size: Theme.sizeSmall; color: Theme.ink }
  }
}
