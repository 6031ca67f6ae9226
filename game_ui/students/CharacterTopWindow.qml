import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "生徒"
  size: ModalWindow.SmallWide
  needs: menu.height + 2 * Theme.gapXL
  okText: ""
  cancelText: ""
  onCancel: act("CloseWindow")

  Row {
    id: menu
    objectName: "menuButtons"
    anchors.centerIn: parent
    spacing: Theme.gapL
    Repeater {
      model: vm.Buttons
      FeatureTile {
        width: Theme.card * 1.1
        height: Theme.card * 1.3
        onClicked: act("MoveTo", index)
        Item { objectName: ["guideEnhanceHole", "guideAffectionHole"][index] ?? ""; anchors.fill: parent }
      }
    }
  }
}
