import QtQuick
import Game
import "../kit"
import "../icons"

// An event in two halves. Each has a story, which opens its challenge.
EventHub {
  Grid {
    id: parts
    objectName: "guideButtonsViewHole"
    anchors.fill: parent
    // Each half in a row of its own.
    cell: Qt.size(width / 2 - Theme.gapM, Math.max(330, (height - 3 * Theme.gapM) / 2))
    rows: vm.Events
    emptyText: "いまはチャレンジがありません"
    paper: Qt.alpha(Theme.paper, 0)
    delegate: Card {
      id: part
      required property var row
      required property int index
      readonly property var look: Theme.tones[row.IsLock ? "off" : row.IsChallenge ? "accent" : "primary"]
      objectName: row.IsChallenge ? "challenge" : "story"
      width: GridView.view.cellWidth - Theme.gapM
      height: parts.cell.height
      badge: row.HasBadge ? "!" : ""
      onClicked: act("SelectCell", index)

      Item {
        id: view
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: strip.top; margins: Theme.gapS; bottomMargin: 0 }
        Picture {
          anchors.fill: parent
          radius: Theme.radiusS
          fillMode: Picture.Crop
          center: part.row.IsChallenge ? Qt.point(0.9, 0.7) : Qt.point(0.1, 0.4)
          grey: part.row.IsLock ? 0.3 : 0
          key: part.row.Picture
        }
        Box {
          anchors.fill: parent
          visible: part.row.IsLock
          radius: Theme.radiusS
          color: Qt.alpha(Theme.paper, 0.7)
          colorTo: Qt.alpha(Theme.paper, 0.7)
        }
        Label {
          objectName: "lockText"
          anchors { fill: parent; margins: Theme.gapM }
          visible: part.row.IsLock
          align: Label.Center
          wrap: true
          text: part.row.LockText
          weight: Theme.bold
          color: Theme.ink
        }
        Tag { x: Theme.gapS; y: Theme.gapS; text: part.row.CurrentHalfText; strong: !part.row.IsLock; tone: part.row.IsChallenge ? "accent" : "primary" }
        Row {
          anchors { bottom: parent.bottom; bottomMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
          visible: !part.row.IsLock
          spacing: Theme.gapS
          Repeater {
            model: part.row.Characters
            ThingIcon { required property var modelData; width: Math.min(92, (view.width - Theme.gapS) / part.row.Characters.length - Theme.gapS); height: width; icon: modelData }
          }
        }
        ClearStamp { anchors { right: parent.right; top: parent.top; margins: Theme.gapM } visible: part.row.Cleared }
      }
      Item {
        id: strip
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: Theme.touchLarge
        Box {
          id: kind
          x: Theme.gapM
          anchors.verticalCenter: parent.verticalCenter
          width: Theme.touchSmall
          height: width
          radius: Theme.roundEnds
          color: part.look.top
          colorTo: part.look.bottom
          Icon {
            anchors.centerIn: parent
            name: part.row.IsLock ? "lock" : part.row.IsChallenge ? "trophy" : "map"
            size: Theme.sizeLarge
            color: part.look.text
          }
        }
        Column {
          anchors { left: kind.right; leftMargin: Theme.gapM; right: parent.right; rightMargin: Theme.gapM }
          anchors.verticalCenter: parent.verticalCenter
          Label { width: parent.width; text: part.row.Name; weight: Theme.heavy; color: part.row.IsLock ? Theme.inkFaint : Theme.ink }
          Label { width: parent.width; text: part.row.PeriodText; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
        }
      }
    }
  }
}
