import QtQuick
import Game
import "../icons"
import "../kit"

ListPage {
  rows: vm.TuneUps
  emptyText: "装備はまだありません"
  delegate: Panel {
    id: cell
    required property var row
    objectName: "equipment"
    width: ListView.view.width
    height: Theme.card
    radius: Theme.radiusM
    lift: Theme.liftLow
    ThingIcon { id: icon; x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; width: Theme.card - Theme.gapXL; height: width; icon: cell.row.Icon }
    Column {
      anchors { left: icon.right; right: level.left; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapS
      Label { width: parent.width; text: cell.row.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
      Label { width: parent.width; text: cell.row.Description; wrap: true; maximumLines: 2; size: Theme.sizeSmall; color: Theme.inkSoft }
      ProgressBar { width: parent.width; amount: cell.row.Progress }
    }
    Label {
      id: level
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      width: Theme.card
      align: Label.Right
      text: "<size=24>Lv</size>" + cell.row.Level + "<size=24>/" + cell.row.MaxLevel + "</size>"
      size: Theme.sizeHeading
      weight: Theme.heavy
      color: Theme.inkBlue
    }
  }
}
