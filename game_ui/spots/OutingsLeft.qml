import QtQuick
import Game
import "../kit"

// How often the player can still go out today: a footprint for each time.
Item {
  id: outings
  property var day
  implicitHeight: Theme.touch
  Column {
    anchors.verticalCenter: parent.verticalCenter
    spacing: Theme.gapXS
    Label { objectName: "availableCountText"; text: outings.day.AvailableCount; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
    Row {
      spacing: Theme.gapS
      Repeater {
        model: outings.day.Most
        Icon {
          required property int index
          name: "steps"
          size: Theme.sizeLarge
          color: index < outings.day.Left ? Theme.azure : Theme.line
        }
      }
    }
  }
  Label {
    objectName: "timeUntilRefreshText"
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    text: outings.day.RemainingResetDate
    size: Theme.sizeSmall
    weight: Theme.bold
    color: Theme.inkSoft
  }
}
