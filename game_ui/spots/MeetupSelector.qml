import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

// Three places beside the school gate, and all who could stand there.
Page {
  id: page
  Sheets {
    needs: choices.needs
    hasCompany: !choices.isShort
    Panel {
      id: gate
      width: 340
      height: parent.height
      Touch { anchors.fill: parent }
      SectionTitle { id: title; anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL } text: "待ち合わせ" }
      Column {
        anchors { horizontalCenter: parent.horizontalCenter; top: title.bottom; topMargin: Theme.gapM }
        spacing: Theme.gapM
        Repeater {
          model: vm.Meetup.Slots
          IconCard { objectName: "slot"; icon: row; onClicked: act("SelectSlot", index) }
        }
      }
      Label {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
        wrap: true
        align: Label.Center
        text: "スポットにいる日は、すぐに会いに行けます"
        size: Theme.sizeNote
        color: Theme.inkSoft
      }
    }
    ShortSheet {
      id: choices
      readonly property real needs: list.y + list.needs + below.height + 2 * Theme.gapL
      holds: list.count ? needs : 0
      anchors { left: gate.right; right: parent.right; leftMargin: Theme.gapL }
      Touch { anchors.fill: parent }
      SortFilterBar { id: tools; anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL } }
      Grid {
        id: list
        objectName: "characters"
        anchors { top: tools.bottom; bottom: below.top; left: parent.left; right: parent.right; margins: Theme.gapL }
        rows: vm.Characters
        emptyText: "条件に合う生徒がいません"
        delegate: IconCard {
          required property var row
          required property int index
          objectName: "character"
          icon: row
          onClicked: act("Choose", index)
        }
      }
      Row {
        id: below
        anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
        spacing: Theme.gapM
        Button { objectName: "resetButton"; tone: "plain"; icon: "undo"; text: "リセット"; dimmed: !vm.Meetup.CanReset; onClicked: act("Reset") }
        Button { objectName: "decisionButton"; width: Theme.windowButton; text: "決定"; onClicked: act("Decide") }
      }
    }
  }
}
