import QtQuick
import Game
import "../icons"
import "../kit"

// The guards of the maze, as portraits on a wall.
TabPage {
  needs: guards.count ? guards.needs : Infinity
  Grid {
    id: guards
    objectName: "scrollView"
    anchors.fill: parent
    cell: Qt.size(300, 300 + Theme.sizeHeading)
    gap: Theme.gapXL
    rows: vm.Cells
    emptyText: "まだだれにも会っていません"
    delegate: Item {
      id: place
      required property var row
      required property int index
      width: GridView.view.cellWidth - Theme.gapXL
      height: GridView.view.cellHeight
      EncyclopediaCell {
        objectName: "guarder"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 300
        height: 300
        picture: place.row.Picture
        hasPilot: place.row.HasPilot
        onClicked: act("SelectCell", place.index)
      }
      Label {
        y: 300 + Theme.gapS
        width: parent.width
        align: Label.Center
        text: place.row.Name
        weight: Theme.bold
        color: place.row.HasPilot ? Theme.ink : Theme.inkFaint
      }
    }
  }
}
