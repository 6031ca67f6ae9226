import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"

// An album page with the photographs that go along, the team that they cheer on above it, and all others next to it.
Page {
  id: page
  readonly property var model: vm.Model

  Sheets {
    needs: choices.y + choices.needs
    hasCompany: !choices.isShort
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

    ChoicePanel {
      id: choices
      objectName: "guideMemoryViewHole"
      anchors {
        top: match.bottom
        left: album.right
        right: parent.right
        topMargin: Theme.gapL
        leftMargin: Theme.gapL
      }
      rows: vm.Cards
      emptyText: "条件に合うメモリーがありません"
      topIconText: page.model.TopIconText
      delegate: IconCard {
        required property var row
        objectName: "memory"
        icon: row.Icon
        onClicked: act("Choose", row.Id)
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
}
