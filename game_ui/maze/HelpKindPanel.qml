import QtQuick
import Game
import "../kit"

// Somebody can come to help. First the player says what kind of student they need.
Item {
  id: panel
  anchors.fill: parent
  Panel {
    anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
    width: Math.min(parent.width * 0.55, 1040)
    height: 560
    SectionTitle { id: title; anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapXL } text: "どんな助っ人を呼ぶ？" }
    Row {
      id: kinds
      anchors { left: title.left; right: title.right; top: title.bottom; topMargin: Theme.gapXL }
      spacing: Theme.gapL
      Repeater {
        model: vm.Help.Kinds
        Card {
          id: kind
          required property var row
          objectName: "helpKind"
          width: (kinds.width - (vm.Help.Kinds.length - 1) * Theme.gapL) / vm.Help.Kinds.length
          height: 260
          interactable: row.CanSelect
          onClicked: act("Help.Choose", row.OptionId)
          Picture { anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapXL } width: 120; height: width; fillMode: Picture.Fit; key: kind.row.Picture; grey: kind.row.CanSelect ? 0 : 1 }
          Label { anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXS; bottomMargin: Theme.gapM } align: Label.Center; text: kind.row.Name; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.ink }
        }
      }
    }
    Button { objectName: "leaveHelpButton"; anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL } text: "呼ばずに進む"; tone: "plain"; onClicked: act("Help.Leave") }
  }
}
