import QtQuick
import Game
import "../kit"
import "../sorting"

// The library: every story that the player has met stands on one of its shelves.
TabPage {
  id: library
  footerRoom: Theme.footerRoom
  categories: vm.Tabs
  current: vm.Current
  onPicked: index => act("Pick", index)

  Loader {
    anchors.fill: parent
    sourceComponent: ({Main: main, Event: events, Character: students, Memory: memories})[vm.Shown]
  }

  Component { id: main; MainChapters {} }
  Component {
    id: events
    Grid {
      objectName: "events"
      cell: Qt.size(720, 320)
      rows: vm.Events
      emptyText: "読めるイベントストーリーはまだありません"
      delegate: ChapterCard {
        required property var row
        objectName: "event"
        width: GridView.view.cellWidth - Theme.gapM
        height: 320
        ratio: 1 / 3
        cell: row
        onClicked: act("SelectEvent", row.Id)
      }
    }
  }
  Component {
    id: students
    Item {
      Shelf {
        bar: "StudentFilter"
        content: [
          Button {
            objectName: "favoriteButton"
            height: Theme.touchSmall
            size: Theme.sizeSmall
            icon: "star"
            text: "お気に入り登録"
            tone: vm.IsFavoriteMode ? "accent" : "plain"
            onClicked: act("ChangeFavoriteMode")
          }
        ]
        rows: vm.Students
        delegate: EpisodeCard {
          required property var row
          objectName: "story"
          width: GridView.view.cellWidth - Theme.gapM
          height: 320
          cell: row
          marks: vm.IsFavoriteMode
          onClicked: act("SelectStudent", row.Id)
        }
      }
    }
  }
  Component {
    id: memories
    Item {
      Shelf {
        bar: "MemoryFilter"
        rows: vm.Memories
        delegate: EpisodeCard {
          required property var row
          objectName: "memoryStory"
          width: GridView.view.cellWidth - Theme.gapM
          height: 320
          shape: "300x168"
          cell: row
          onClicked: act("SelectMemory", row.Id)
        }
      }
    }
  }

  // Cells under their tools, with how many of them can be read.
  component Shelf: Item {
    id: shelf
    property string bar
    property alias rows: cells.rows
    property alias delegate: cells.delegate
    property alias content: extras.data
    anchors.fill: parent
    SortFilterBar {
      id: tools
      part: shelf.bar
      width: parent.width - side.width - Theme.gapL
    }
    Row {
      id: side
      anchors.right: parent.right
      height: Theme.touchSmall
      spacing: Theme.gapM
      Row { id: extras }
      Tag { objectName: "stockCount"; anchors.verticalCenter: parent.verticalCenter; text: vm.StockCount }
    }
    Grid {
      id: cells
      objectName: "stories"
      anchors { top: tools.bottom; topMargin: Theme.gapM; bottom: parent.bottom; left: parent.left; right: parent.right }
      cell: Qt.size(350, 320)
      emptyText: "条件に合うエピソードがありません"
    }
  }
}
