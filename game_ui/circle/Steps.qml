import QtQuick
import Game
import "../kit"

// What to do one after another, on cards that are joined by arrows: rows have `Icon`, `Title` and `Text`.
Row {
  id: steps
  property var rows: []
  readonly property real space: Theme.gapXXL
  height: parent.height
  Repeater {
    model: steps.rows
    Item {
      id: step
      required property int index
      required property var modelData
      width: (steps.width + steps.space) / steps.rows.length
      height: steps.height
      Panel {
        id: card
        objectName: step.modelData.Name ?? ""
        width: parent.width - steps.space
        height: parent.height
        radius: Theme.radiusM
        lift: Theme.liftLow
        border: Theme.lineWidth
        borderColor: Theme.line
        Column {
          anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL; topMargin: parent.height * 0.16 }
          spacing: Theme.gapM
          Coin { anchors.horizontalCenter: parent.horizontalCenter; icon: step.modelData.Icon }
          Label { width: parent.width; align: Label.Center; text: step.modelData.Title; size: Theme.sizeText; weight: Theme.heavy }
          Label { width: parent.width; align: Label.Center; wrap: true; lineHeight: 1.4; text: step.modelData.Text; size: Theme.sizeSmall; color: Theme.inkSoft }
        }
      }
      Icon {
        visible: step.index + 1 < steps.rows.length
        anchors { left: card.right; verticalCenter: parent.verticalCenter }
        width: steps.space
        horizontalAlignment: Text.AlignHCenter
        name: "right"
        size: Theme.sizeLarge
        color: Theme.azure
      }
    }
  }
}
