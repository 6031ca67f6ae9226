import QtQuick
import Game
import "../kit"

// What there is to know of a memory: its name and story, what it does, and the way to its episode.
Item {
  id: sheet
  readonly property var memory: vm.Model
  readonly property real needs: words.height + preview.needs + episode.height + 2 * Theme.gapM

  Column {
    id: words
    width: parent.width
    spacing: Theme.gapM
    Picture {
      objectName: "rarity"
      height: Theme.touchSmall
      width: implicitHeight ? height * implicitWidth / implicitHeight : 0
      key: sheet.memory.RarityPicture
    }
    Label {
      objectName: "memoryName"
      width: parent.width
      wrap: true
      text: sheet.memory.Name
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: Theme.ink
    }
    Label {
      objectName: "memoryDescription"
      width: parent.width
      wrap: true
      text: sheet.memory.Description
      size: Theme.sizeSmall
      color: Theme.inkSoft
      lineHeight: 1.4
    }
    Box { width: parent.width; height: Theme.lineWidth; color: Theme.line }
  }
  MemoryPreview {
    id: preview
    hasName: false
    anchors { top: words.bottom; bottom: episode.top; left: parent.left; right: parent.right }
    anchors { topMargin: Theme.gapM; bottomMargin: Theme.gapM }
  }
  Button {
    id: episode
    objectName: "scenarioButton"
    anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    width: Theme.windowButton + Theme.touch
    tone: "accent"
    icon: "book"
    text: "エピソードを見る"
    dimmed: !sheet.memory.HasEpisode
    onClicked: act("MoveToEpisode")
  }
}
