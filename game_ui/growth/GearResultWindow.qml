import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: Math.max(now.height, next.height)
  onPressed: button => act("Press", button)

  component Lines: Column {
    id: side
    property string title
    property var lines
    width: (parent.width - Theme.gapXXL * 1.5) / 2
    anchors.verticalCenter: parent.verticalCenter
    spacing: Theme.gapM
    SectionTitle { width: parent.width; text: side.title }
    Repeater { model: side.lines; GearLine { objectName: "gear"; required property var row; width: side.width; height: Theme.touchLarge * 1.2; line: row } }
  }
  Lines { id: now; title: "現在の効果"; lines: vm.Model.Before }
  Icon { anchors.centerIn: parent; name: "right"; size: Theme.sizeHeading; color: Theme.tropicalOrange }
  Lines { id: next; anchors.right: parent.right; title: "新しい効果"; lines: vm.Model.After }
}
