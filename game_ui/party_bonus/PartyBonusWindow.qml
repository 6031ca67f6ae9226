import QtQuick
import Game
import "../kit"

// What the maze gives for each of its favourites in the party.
ListWindow {
  rows: vm.Bonuses
  emptyText: "いまは特効ボーナスがありません"
  delegate: Box {
    id: bonus
    required property var row
    objectName: "bonus"
    width: ListView.view.width
    height: words.height + 2 * Theme.gapM
    radius: Theme.radiusM
    color: row.IsActive ? Theme.tones.accent.pale : Theme.desk
    border: row.IsActive ? Theme.frame : Theme.lineWidth
    borderColor: row.IsActive ? Theme.fukushia : Theme.line
    Column {
      id: words
      anchors { left: parent.left; right: parent.right; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapXS
      Tag { tone: bonus.row.IsActive ? "accent" : "off"; strong: bonus.row.IsActive; text: bonus.row.HeadText }
      Label {
        width: parent.width
        wrap: true
        text: bonus.row.BodyText
        weight: Theme.bold
        color: bonus.row.IsActive ? Theme.ink : Theme.inkSoft
      }
    }
  }
}
