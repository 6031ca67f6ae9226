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
      required property int index
      objectName: "relic"
      width: 420
      height: Math.min(list.height - Theme.gapXL, 640)
      scale: 1    // its text is there to be read: only the button takes it
      paper.lift: Theme.liftLow
      Box { id: light; x: Theme.gapM; y: Theme.gapM; width: parent.width - 2 * x; height: 250; radius: Theme.radiusS; color: Theme.marker; colorTo: Theme.paper }
      ThingIcon {
        anchors { horizontalCenter: light.horizontalCenter; verticalCenter: light.verticalCenter }
        icon: relic.row.Icon
        Lively on anchors.verticalCenterOffset {  // it floats above its stone
          NumberAnimation { from: 0; to: -Theme.gapS; duration: 1300 + 170 * relic.index; easing.type: Easing.InOutSine }
          NumberAnimation { from: -Theme.gapS; to: 0; duration: 1300 + 170 * relic.index; easing.type: Easing.InOutSine }
        }
      }
      ThingIcon { anchors { left: light.left; top: light.top } width: Theme.touchSmall; height: width; icon: relic.row.CategoryIcon }
      Column {
        anchors { left: parent.left; right: parent.right; top: light.bottom; margins: Theme.gapL; topMargin: Theme.gapM }
        spacing: Theme.gapS
        Label { width: parent.width; align: Label.Center; text: relic.row.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
        Label { width: parent.width; height: 4 * size; align: Label.Center; verticalAlign: Label.Top; wrap: true; text: relic.row.Detail; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
      Button { objectName: "takeRelicButton"; anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL } text: "これにする"; tone: "plain"; onClicked: act("Relics.Choose", relic.row.OptionId) }
    }
  }
}
