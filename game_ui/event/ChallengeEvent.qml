import QtQuick
import Game
import "../kit"
import "../icons"

// An event in two halves. Each has a story, which opens its challenge.
Item {
  id: hub
  anchors.fill: parent

  Page {
    footerRoom: Theme.footerRoom
    visible: opacity > 0
    opacity: vm.IsOpen ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }

    EventPoster { id: poster; width: 620; height: parent.height }
    EventClosed { anchors.fill: parts; visible: vm.Face.IsQuestClose }
    Grid {
      id: parts
      objectName: "guideButtonsViewHole"
      anchors { left: poster.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }
      visible: !vm.Face.IsQuestClose
      cell: Qt.size(480, Math.max(330, (height - 3 * Theme.gapM) / 2))
      rows: vm.Events
      paper: Qt.alpha(Theme.paper, 0)
      delegate: Card {
        id: part
        required property var row
        required property int index
        readonly property string tone: row.IsLock ? "off" : row.IsChallenge ? "accent" : "primary"
        readonly property var look: Theme.tones[tone]
        objectName: row.IsChallenge ? "challenge" : "story"
        width: GridView.view.cellWidth - Theme.gapM
        height: parts.cell.height
        badge: row.HasBadge ? "!" : ""
        onClicked: act("SelectCell", index)

        Box {
          id: head
          anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapS }
          height: Theme.touchLarge
          radius: Theme.radiusS
          across: true
          color: part.look.bottom
          colorTo: part.look.top
          Icon {
            id: kind
            x: Theme.gapM
            anchors.verticalCenter: parent.verticalCenter
            name: part.row.IsLock ? "lock" : part.row.IsChallenge ? "trophy" : "map"
            size: Theme.sizeHeading
            color: part.look.text
          }
          Column {
            anchors { left: kind.right; leftMargin: Theme.gapM; right: parent.right; rightMargin: Theme.gapM }
            anchors.verticalCenter: parent.verticalCenter
            Label { width: parent.width; text: part.row.CurrentHalfText; size: Theme.sizeNote; weight: Theme.heavy; color: part.look.text }
            Label { width: parent.width; text: part.row.Name; weight: Theme.heavy; color: part.look.text }
          }
        }
        Row {
          anchors { top: head.bottom; topMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
          visible: !part.row.IsLock
          spacing: Theme.gapS
          Repeater {
            model: part.row.Characters
            ThingIcon { required property var modelData; width: 80; height: width; icon: modelData }
          }
        }
        Label {
          objectName: "lockText"
          anchors { top: head.bottom; left: parent.left; right: parent.right; bottom: period.top; margins: Theme.gapM }
          visible: part.row.IsLock
          align: Label.Center
          wrap: true
          text: part.row.LockText
          weight: Theme.bold
          color: Theme.inkSoft
        }
        Label {
          id: period
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
          align: Label.Center
          text: part.row.PeriodText
          size: Theme.sizeNote
          weight: Theme.bold
          color: Theme.inkSoft
        }
        ClearStamp { anchors.centerIn: parent; anchors.verticalCenterOffset: Theme.gapXL; visible: part.row.Cleared }
      }
    }
  }
  FilmSkip {}
}
