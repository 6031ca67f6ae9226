import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"
import "../sorting"

// An album page with the photographs that go along, the team that they cheer on above it, and all others next to it.
Page {
  id: page
  readonly property var model: vm.Model

  MatchStrip {
    id: match
    width: parent.width
    party: vm.Party
    enemies: vm.Enemies
    onBuffPicked: act("OpenBuffDetail")
    onEnemyBuffPicked: act("OpenEnemyBuffDetail")
    BonusCharacters {
      visible: page.model.BonusCharacters.count > 0
      width: parent.width
      icons: page.model.BonusCharacters
      onClicked: act("OpenBonus")
    }
  }

  Panel {
    objectName: "guideMemoryViewHole"
    anchors {
      top: match.bottom
      bottom: parent.bottom
      left: album.right
      right: parent.right
      topMargin: Theme.gapL
      leftMargin: Theme.gapL
    }
    Touch { anchors.fill: parent }
    SortFilterBar {
      id: tools
      anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
    }
    Grid {
      objectName: "memories"
      anchors {
        top: tools.bottom
        bottom: below.top
        left: parent.left
        right: parent.right
        margins: Theme.gapM
        rightMargin: Theme.gapL
      }
      rows: vm.Cards
      emptyText: "条件に合うメモリーがありません"
      emptyIcon: "image"
      delegate: IconCard {
        required property var row
        objectName: "memory"
        icon: row.Icon
        onClicked: act("Choose", row.Id)
      }
    }
    Item {
      id: below
      anchors { bottom: parent.bottom; left: parent.left; right: parent.right; margins: Theme.gapL }
      height: Theme.touch
      Row {
        anchors.verticalCenter: parent.verticalCenter
        spacing: Theme.gapM
        Button {
          objectName: "topSwitchButton"
          height: Theme.touchSmall
          tone: "plain"
          icon: "exchange"
          size: Theme.sizeSmall
          text: page.model.TopIconText
          onClicked: act("SwitchTopIcon")
        }
        IconButton { objectName: "infoButton"; icon: "question"; onClicked: act("OpenTips") }
      }
      Row {
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapM
        Button { objectName: "resetButton"; tone: "plain"; icon: "undo"; text: "リセット"; onClicked: act("Reset") }
        Button { objectName: "guideSubmitHole"; width: Theme.windowButton; text: "決定"; onClicked: act("Decide") }
      }
    }
  }

  Panel {
    id: album
    anchors { top: match.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    width: 620
    Touch { anchors.fill: parent }
    MemoryPreview {
      objectName: "guideMemoryDetailHole"
      anchors {
        top: photographs.bottom
        bottom: parent.bottom
        left: parent.left
        right: parent.right
        margins: Theme.gapL
      }
    }
    PartySlots {
      id: photographs
      objectName: "party"
      anchors { top: parent.top; topMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
      columns: 3
      cell: 164
      slots: vm.Memories
      onPicked: slot => act("SelectSlot", slot)
      onDropped: (from, to) => act("Drop", from, to)
    }
  }
}
