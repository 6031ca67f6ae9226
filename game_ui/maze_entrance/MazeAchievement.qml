import QtQuick
import Game
import "../kit"

ListPage {
  id: page
  rows: vm.Achievements
  emptyText: "実績はまだありません"
  delegate: Card {
    id: cell
    required property var row
    readonly property string tone: row.IsReached ? "accent" : "primary"
    objectName: "achievement"
    width: ListView.view.width
    height: Theme.card - Theme.gapM
    interactable: true
    Icon {
      id: sign
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      name: row.IsReached ? "trophy" : "flag"
      size: Theme.sizeDisplay
      color: Theme.tones[cell.tone].bottom
    }
    Column {
      anchors { left: sign.right; right: count.left; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapS
      Label { width: parent.width; text: row.HeadText; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
      Label { width: parent.width; text: row.DetailText; wrap: true; maximumLines: 2; size: Theme.sizeSmall; color: Theme.inkSoft }
      ProgressBar { width: parent.width; tone: cell.tone; amount: row.MaxCount > 0 ? row.Count / row.MaxCount : 1 }
    }
    Label {
      id: count
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      width: Theme.card
      align: Label.Right
      text: "<size=46><color=" + Theme.tones[cell.tone].bottom + ">" + row.Count + "</color></size>/" + row.MaxCount
      weight: Theme.heavy
      color: Theme.ink
    }
    Tag {
      anchors { right: parent.right; top: parent.top; margins: Theme.gapM }
      visible: row.IsReached
      text: "達成"
      tone: "accent"
      strong: true
    }
  }
}
