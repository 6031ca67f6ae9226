import QtQuick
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
    height: Math.min(300, parent.height - sheet.height)
    key: vm.Model.Logo
    fillMode: Picture.Fit
  }
  Panel {    // beside whoever stands in the picture
    id: sheet
    readonly property real size: Theme.tile - Theme.gapXXL
    readonly property int lines: Math.min(3, Math.ceil(days.count / 5))    // those beyond are scrolled to
    anchors { left: parent.left; bottom: parent.bottom }
    width: 5 * (size + Theme.gapL) + Theme.gapL
    height: lines * days.cellHeight + 2 * Theme.gapM
    color: Theme.glass
    Grid {
      id: days
      objectName: "days"
      anchors { fill: parent; margins: Theme.gapM; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
      rows: vm.Model.Bonuses
      opensAt: Math.max(0, vm.Model.Today)
      gap: Theme.gapL
      cell: Qt.size(sheet.size, sheet.size + Theme.sizeNote * 1.8)
      delegate: LoginBonusDay {
        required property var row
        required property int index
        objectName: "day"
        size: sheet.size
        cell: row
        onClicked: act("OpenDetailWindow", index, 0)
      }
    }
  }
}
