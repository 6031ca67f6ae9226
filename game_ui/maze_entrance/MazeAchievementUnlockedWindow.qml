import QtQuick
import Game
import "../kit"

ListWindow {
  rows: vm.Cards
  delegate: Panel {
    required property var row
    objectName: "achievement"
    width: ListView.view.width
    height: Theme.touchLarge + Theme.gapL
    radius: Theme.radiusM
    lift: Theme.liftLow
    Icon { id: sign; x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; name: "trophy"; size: Theme.sizeHeading; color: Theme.gold.bottom }
    Column {
      anchors { left: sign.right; right: parent.right; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
      Label { width: parent.width; text: row.Summary; weight: Theme.heavy; color: Theme.ink }
      Label { width: parent.width; text: row.Detail; wrap: true; maximumLines: 2; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }
}
