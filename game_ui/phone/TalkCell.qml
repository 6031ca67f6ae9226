import QtQuick
import Game
import "../icons"
import "../kit"

// Somebody who has called, or one of their calls: taken, or missed.
Card {
  id: cell
  required property var row
  readonly property bool isMissed: row.State === "Missed"
  height: Theme.touchLarge + 2 * Theme.gapL
  badge: row.IsUnread ? "•" : ""

  ThingIcon {
    id: face
    x: Theme.gapM
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.touchLarge
    height: width
    icon: cell.row.Icon
  }
  Column {
    anchors { left: face.right; leftMargin: Theme.gapM; right: state.left; rightMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapXS
    Row {
      width: parent.width
      spacing: Theme.gapS
      Label { id: name; objectName: "name"; width: Math.min(implicitWidth, parent.width); text: cell.row.CharacterName; weight: Theme.heavy }
      Label {
        anchors.verticalCenter: name.verticalCenter
        width: Math.min(implicitWidth, parent.width - name.width - parent.spacing)
        text: cell.row.CharacterTwoName
        size: Theme.sizeNote
        color: Theme.inkSoft
        overflow: Label.Elide
      }
    }
    Label { width: parent.width; wrap: true; text: cell.row.MessageText; size: Theme.sizeNote; color: Theme.inkSoft; maximumLines: 3 }
  }
  Column {
    id: state
    visible: cell.row.State !== "None"
    width: visible ? Theme.touch : 0
    anchors { right: parent.right; rightMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "phone"; size: Theme.sizeTitle; color: cell.isMissed ? Theme.cherryRed : Theme.vividGreen }
    Label {
      width: parent.width
      align: Label.Center
      text: cell.isMissed ? "不在着信" : "通話済み"
      size: Theme.sizeNote
      weight: Theme.bold
      color: cell.isMissed ? Theme.inkRed : Theme.tones.good.deep
    }
  }
}
