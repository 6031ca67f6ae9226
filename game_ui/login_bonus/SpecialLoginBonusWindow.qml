import QtQuick
import QtQuick as Plain
import Game
import "../kit"

LoginBonusStage {
  picture: vm.Model.Background
  remaining: vm.Model.RemainingDateText
  okAt: 0.26
  Picture {
    id: logo
    anchors.horizontalCenter: sheet.horizontalCenter
    width: sheet.width
    height: 300
    key: vm.Model.Logo
    fillMode: Picture.Fit
  }
  Panel {    // beside whoever stands in the picture
    id: sheet
    anchors { left: parent.left; bottom: parent.bottom }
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
          size: Theme.tile - Theme.gapXXL
          cell: modelData
          onClicked: act("OpenDetailWindow", index, 0)
        }
      }
    }
  }
}
