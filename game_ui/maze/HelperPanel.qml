import QtQuick
import Game
import "../icons"
import "../kit"

// Those who would come.
Item {
  id: panel
  anchors { fill: parent; topMargin: Theme.headerRoom + Theme.gapM; bottomMargin: Theme.card + Theme.gapM }
  Panel {
    anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
    width: Math.min(parent.width * 0.55, 1040)
    height: Math.min(parent.height, 800)
    SectionTitle { id: title; anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapXL } text: "だれに来てもらう？" }
    List {
      id: list
      objectName: "helpers"
      anchors { left: parent.left; right: parent.right; top: title.bottom; bottom: leave.top; margins: Theme.gapL }
      rows: vm.Help.Helpers
      emptyText: "いま来られる人がいません"
      delegate: Card {
        id: helper
        required property var row
        objectName: "helper"
        width: list.width
        height: Theme.touchLarge + Theme.gapXL
        onClicked: act("Help.Choose", row.OptionId)
        ThingIcon { id: icon; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: Theme.touchLarge + Theme.gapS; height: width; icon: helper.row.Icon }
        Column {
          anchors { left: icon.right; right: join.left; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
          Label { width: parent.width; text: helper.row.Name; weight: Theme.heavy; color: Theme.ink }
          Row {
            spacing: Theme.gapL
            Label { text: "戦力 " + helper.row.Power; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkBlue }
            Label { visible: helper.row.IsRental; text: helper.row.UserName + " さんから"; size: Theme.sizeSmall; color: Theme.inkSoft }
          }
        }
        Tag { id: join; anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } height: Theme.touchSmall; text: helper.row.ButtonText; strong: true }
      }
    }
    Button { id: leave; objectName: "leaveHelpersButton"; anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL } text: "呼ばずに進む"; tone: "plain"; onClicked: act("Help.Leave") }
  }
}
