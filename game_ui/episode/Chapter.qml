import QtQuick
import Game
import "../kit"

// The episodes of one chapter, one below the other in front of its scenery.
Page {
  id: page
  readonly property var chapter: vm.Model

  Panel {
    id: sheet
    readonly property int rowHeight: 220
    width: Math.min(parent.width, 1240)
    // As long as the chapter is, so that its scenery is seen.
    height: Math.min(parent.height, title.height + vm.Episodes.length * (rowHeight + Theme.gapM) + 4 * Theme.gapL)
    anchors.right: parent.right
    Touch { anchors.fill: parent }
    Label {
      id: title
      objectName: "chapterTitle"
      x: Theme.gapXL
      y: Theme.gapL
      width: parent.width - 2 * Theme.gapXL
      text: page.chapter.Title + "　" + page.chapter.SubTitle
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: Theme.ink
    }
    List {
      objectName: "scrollView"
      anchors { fill: parent; margins: Theme.gapXL; topMargin: Theme.gapL + title.height + Theme.gapM }
      rows: vm.Episodes
      delegate: Card {
        id: episode
        required property var row
        required property int index
        objectName: "episode"
        width: ListView.view.width
        height: sheet.rowHeight
        onClicked: act("Select", index)
        Picture {
          id: jacket
          x: Theme.gapS
          y: Theme.gapS
          width: 380
          height: parent.height - 2 * Theme.gapS
          radius: Theme.radiusM - Theme.gapXS
          fillMode: Picture.Crop
          key: episode.row.Picture
          grey: episode.row.Viewable ? 0 : 1
        }
        Column {
          anchors { left: jacket.right; right: parent.right; verticalCenter: parent.verticalCenter }
          anchors { leftMargin: Theme.gapL; rightMargin: Theme.touch + Theme.gapL }
          spacing: Theme.gapS
          Label { width: parent.width; text: episode.row.Title; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkBlue }
          Label {
            width: parent.width
            text: episode.row.SubTitle
            size: Theme.sizeLarge
            weight: Theme.heavy
            color: episode.row.Viewable ? Theme.ink : Theme.inkFaint
          }
          Label {
            objectName: "lockText"
            visible: !episode.row.Viewable
            width: parent.width
            wrap: true
            text: episode.row.LockMessage
            size: Theme.sizeNote
            weight: Theme.bold
            color: Theme.inkSoft
          }
        }
        Coin {
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          width: Theme.touchSmall
          tone: episode.row.Viewable ? "primary" : "off"
          icon: episode.row.Viewable ? "play" : "lock"
        }
        Tag {
          anchors { left: parent.left; top: parent.top; margins: Theme.gapM }
          visible: episode.row.HasUnreadBadge
          tone: "accent"
          strong: true
          text: "NEW"
        }
      }
    }
  }
}
