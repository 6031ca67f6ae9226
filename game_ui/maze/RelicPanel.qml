import QtQuick
import Game
import "../icons"
import "../kit"

// Relics on the table, of which one can be taken.
Item {
  id: panel
  anchors { fill: parent; topMargin: Theme.headerRoom + Theme.gapM; bottomMargin: Theme.card + Theme.gapM; leftMargin: Theme.gapXXL; rightMargin: Theme.gapXXL }
  Label {
    id: question
    anchors.horizontalCenter: parent.horizontalCenter
    text: "レリックをひとつ選ぼう"
    size: Theme.sizeHeading
    weight: Theme.heavy
    color: Theme.inkOnColor
    outline: Theme.dark
    outlineWidth: 0.12
  }
  List {
    id: list
    objectName: "relics"
    anchors { top: question.bottom; bottom: parent.bottom; topMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
    width: Math.min(parent.width, vm.Relics.length * (420 + Theme.gapM) + Theme.gapM)
    across: true
    paper: Theme.transparent
    rows: vm.Relics
    delegate: Card {
      id: relic
      required property var row
      objectName: "relic"
      width: 420
      height: Math.min(list.height - Theme.gapXL, 520)
      onClicked: act("Relics.Choose", row.OptionId)
      ThingIcon { id: icon; anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapXL } icon: relic.row.Icon }
      ThingIcon { anchors { left: parent.left; top: parent.top; margins: Theme.gapM } width: Theme.touchSmall; height: width; icon: relic.row.CategoryIcon }
      Column {
        anchors { left: parent.left; right: parent.right; top: icon.bottom; margins: Theme.gapL }
        spacing: Theme.gapM
        Label { width: parent.width; align: Label.Center; text: relic.row.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
        Label { width: parent.width; height: 4 * size; align: Label.Center; verticalAlign: Label.Top; wrap: true; text: relic.row.Detail; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
  }
}
