import QtQuick
import Game
import "../kit"

// The two rows of a party, and in which of them she is at her best: "Front", "Back" or "FrontBack".
Row {
  id: chart
  property string position
  spacing: Theme.gapXL
  Repeater {
    model: [{ text: "前列", fits: "Front" }, { text: "後列", fits: "Back" }]
    Box {
      required property var modelData
      readonly property bool fits: chart.position.includes(modelData.fits)
      width: Theme.card * 1.4
      height: Theme.card
      radius: Theme.radiusL
      color: fits ? Theme.tones.good.pale : Theme.tones.danger.pale
      Label { anchors { fill: parent; bottomMargin: parent.height / 2 } align: Label.Center; text: modelData.text; size: Theme.sizeLarge; weight: Theme.heavy }
      Icon {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
        name: parent.fits ? "done" : "fall"
        size: Theme.sizeHeading
        color: parent.fits ? Theme.tones.good.bottom : Theme.tones.danger.bottom
      }
    }
  }
}
