import QtQuick
import Game
import "../kit"

// The main story as an open book: its parts on the left page, the chapters of one on the right.
Item {
  id: book
  readonly property var part: vm.Part

  List {
    id: parts
    objectName: "parts"
    width: 520
    height: parent.height
    rows: vm.Chapters
    delegate: ChapterCard {
      required property var row
      objectName: "part"
      width: ListView.view.width
      height: 300
      cell: row
      selected: row.Id === book.part.Id
      onClicked: act("SelectChapter", row.Id)
    }
  }
  Box {
    anchors { left: parts.right; leftMargin: Theme.gapXL; top: parent.top; bottom: parent.bottom }
    width: Theme.lineWidth
    color: Theme.line
  }
  Item {
    visible: book.part.Id > 0
    anchors { left: parts.right; leftMargin: 2 * Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    Picture {
      id: scenery
      width: parent.width
      height: 250
      radius: Theme.radiusL
      fillMode: Picture.Crop
      key: book.part.Picture
    }
    Label {
      id: name
      objectName: "subtitleText"
      anchors { top: scenery.bottom; topMargin: Theme.gapM }
      width: parent.width
      text: book.part.SubTitle
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: Theme.ink
    }
    Label {
      id: about
      anchors { top: name.bottom; topMargin: Theme.gapS }
      width: parent.width
      wrap: true
      text: book.part.Description
      size: Theme.sizeSmall
      color: Theme.inkSoft
      lineHeight: 1.3
    }
    Grid {
      objectName: "chapters"
      anchors { top: about.bottom; topMargin: Theme.gapM; bottom: parent.bottom }
      width: parent.width
      cell: Qt.size(400, Theme.touch)
      rows: book.part.Chapters
      emptyText: ""
      delegate: Card {
        id: chapter
        required property var row
        required property int index
        objectName: "chapter"
        width: GridView.view.cellWidth - Theme.gapM
        height: Theme.touch
        onClicked: act("MoveToChapter", index)
        Icon {
          x: Theme.gapL
          anchors.verticalCenter: parent.verticalCenter
          name: chapter.row.IsLock ? "lock" : "book"
          size: Theme.sizeLarge
          color: chapter.row.IsLock ? Theme.inkFaint : Theme.azure
        }
        Label {
          anchors { fill: parent; leftMargin: Theme.touch; rightMargin: Theme.gapXXL }
          text: chapter.row.Title
          size: Theme.sizeText
          weight: Theme.bold
          color: chapter.row.IsLock ? Theme.inkFaint : Theme.ink
        }
        Icon {
          anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          visible: !chapter.row.IsLock
          name: "right"
          size: Theme.sizeText
          color: Theme.azure
        }
      }
    }
  }
}
