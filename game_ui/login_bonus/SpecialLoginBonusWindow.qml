import QtQuick
import QtQuick as Plain
import Game
import "../kit"

LoginBonusStage {
  picture: vm.Model.Background
  remaining: vm.Model.RemainingDateText
  Picture {
    id: logo
    anchors.horizontalCenter: parent.horizontalCenter
    width: Math.min(parent.width, 900)
    height: 260
    key: vm.Model.Logo
    fillMode: Picture.Fit
  }
  Panel {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    width: rewards.width + 2 * Theme.gapL
    height: rewards.height + 2 * Theme.gapL
    color: Theme.glass
    Plain.Grid {
      id: rewards
      anchors.centerIn: parent
      columns: 5
      spacing: Theme.gapL
      Repeater {
        model: vm.Model.Bonuses
        LoginBonusDay {
          required property var modelData
          required property int index
          objectName: "day"
          size: Theme.tile - Theme.gapXL
          cell: modelData
          onClicked: act("OpenDetailWindow", index, 0)
        }
      }
    }
  }
}
