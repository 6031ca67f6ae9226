import QtQuick
import Game
import "../kit"

// Something happens on the way: a little scene, and what the player does about it.
Item {
  id: panel
  readonly property var event: vm.Event
  anchors.fill: parent
  ColumnPanel {
    anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
    width: Math.min(parent.width * 0.55, 1000)
    margin: Theme.gapXXL
    spacing: Theme.gapL
    SectionTitle { objectName: "eventTitle"; width: parent.width; text: panel.event.Title }
    Label { width: parent.width; wrap: true; lineHeight: 1.5; text: panel.event.Body; color: Theme.ink }
    Box {
      visible: panel.event.IsOutcome
      width: parent.width
      height: Math.max(Theme.touch, outcome.height + 2 * Theme.gapM)
      radius: Theme.radiusM
      color: Theme.tones[panel.event.IsSuccess ? "good" : "warm"].pale
      Label { id: outcome; objectName: "outcome"; anchors.centerIn: parent; width: parent.width - 2 * Theme.gapL; wrap: true; align: Label.Center; text: panel.event.Outcome; weight: Theme.heavy; color: Theme.tones[panel.event.IsSuccess ? "good" : "warm"].deep }
    }
    Column {
      width: parent.width
      spacing: Theme.gapM
      Repeater {
        model: panel.event.Options
        Button { objectName: "eventOption"; width: parent.width; tone: "plain"; text: row.Text; onClicked: act("Event.Choose", row.OptionId) }
      }
    }
    Button { objectName: "nextButton"; anchors.right: parent.right; visible: panel.event.IsOutcome; icon: "forward"; text: "先へ進む"; onClicked: act("Event.Next") }
  }
  Effect {
    id: effect
    anchors.centerIn: parent
    readonly property int plays: panel.event.Plays
    onPlaysChanged: if (panel.event.Effect) play(panel.event.Effect)
  }
}
