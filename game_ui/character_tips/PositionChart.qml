import QtQuick
import Game
import "../kit"

// The two rows of a party, and in which of them she is at her best: 1 the front, 2 the back, 3 both.
Row {
  id: chart
  property int position
  spacing: Theme.gapXL
  Repeater {
    model: [{ text: "前列", fits: 1 }, { text: "後列", fits: 2 }]
    Box {
      required property var modelData
      readonly property bool fits: (chart.position & modelData.fits) !== 0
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
