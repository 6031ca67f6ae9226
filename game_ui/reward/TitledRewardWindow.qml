import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: list.y + list.needs
  onPressed: button => act("Press", button)

  Lead { id: message; objectName: "messageText"; height: text ? implicitHeight + Theme.gapM : 0; text: vm.Model.Message }
  List {
    id: list
    objectName: "scrollView"
    anchors { top: message.bottom; bottom: parent.bottom; left: parent.left; right: parent.right }
    opensAt: vm.Model.ScrollTo
    rows: vm.Model.Rewards
    emptyText: "報酬はありません"
    delegate: Panel {
      id: cell
      required property var row
      required property int index
      objectName: "titledReward"
      width: list.width
      height: things.height + 2 * Theme.gapM
      radius: Theme.radiusM
      lift: Theme.liftLow
      border: row.MarkedText === null ? Theme.lineWidth : Theme.frame
      borderColor: row.MarkedText === null ? Theme.line : Theme.azure
      Column {
        id: things
        x: Theme.gapM
        y: Theme.gapM
        width: parent.width - 2 * x
        spacing: Theme.gapM
        SectionTitle {
          width: parent.width
          text: row.TitleText
          Tag { visible: row.MarkedText !== null; text: row.MarkedText ?? ""; strong: true }
        }
        IconFlow {
          width: parent.width
          cell: Qt.size(Theme.tile - Theme.gapL, Theme.tile - Theme.gapL)
          icons: row.RewardItems
          onPicked: icon => act("SelectItem", cell.index, icon)
        }
        IconFlow {
          visible: row.Illust300x188s.length
          width: parent.width
          cell: Qt.size(300, 188)
          icons: row.Illust300x188s
          onPicked: icon => act("SelectIllust", cell.index, icon)
        }
      }
    }
  }
}
