import QtQuick
import Game
import "../icons"
import "../kit"

// The month's page of a stamp card: every day has its place, and what all days together bring stands beside them.
ModalWindow {
  id: modal
  readonly property bool isStamping: vm.Model.EnableStampAnimation
  title: vm.Model.Title
  size: ModalWindow.Large
  okText: isStamping ? "OK" : "受け取る"
  readonly property var chosen: vm.Selected < 0 ? null : vm.Model.MonthlyLoginBonuses.get(vm.Selected)
  okDimmed: !isStamping && !(chosen?.CanReceiveReward && vm.HistoricalRewardCount.AvailableCount > 0)
  cancelText: isStamping ? "" : "閉じる"
  onOk: isStamping ? act("Leave") : act("ReceiveHistoricalReward")
  onCancel: act("Leave")

  Grid {
    id: days
    objectName: "days"
    width: parent.width - side.width - Theme.gapXL
    height: parent.height
    rows: vm.Model.MonthlyLoginBonuses
    opensAt: Math.max(0, vm.Model.Today)
    // A whole month is seen at once.
    readonly property real size: Math.min((width + gap) / 8, (height - 2 * Theme.gapS) / 4 - Theme.sizeNote * 1.8) - gap - 1
    cell: Qt.size(size, size + Theme.sizeNote * 1.8)
    delegate: Item {
      required property var row
      required property int index
      width: days.cellWidth
      height: days.cellHeight
      LoginBonusDay {
        objectName: "day"
        anchors.horizontalCenter: parent.horizontalCenter
        size: days.size
        cell: row
        selected: index === vm.Selected
        shows: !modal.isStamping
        longPress: 0.5
        onClicked: act("Select", index)
        onLongPressed: act("OpenDetailWindow", index)
      }
    }
  }
  Column {
    id: side
    anchors.right: parent.right
    width: Theme.card * 2 + Theme.gapXL
    spacing: Theme.gapL
    SectionTitle { objectName: "loginCount"; width: parent.width; text: "累計ログイン"; note: vm.Model.TotalLoginCount + "日" }
    Flow {
      width: parent.width
      spacing: Theme.gapM
      Repeater {
        model: vm.Model.TotalBonuses
        LoginBonusDay {
          required property var modelData
          required property int index
          objectName: "total"
          cell: modelData
          shows: !modal.isStamping
          onClicked: act("OpenTotalDetailWindow", index)
        }
      }
    }
    Tag { visible: modal.isStamping && vm.Model.RemainingDate !== ""; tone: "warm"; text: vm.Model.RemainingDate }
    Column {
      visible: !modal.isStamping
      width: parent.width
      spacing: Theme.gapM
      SectionTitle { width: parent.width; text: "過去報酬" }
      Label {
        width: parent.width
        wrap: true
        text: "受け取れなかった日を選んで、あとから受け取れます"
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
      Row {
        spacing: Theme.gapM
        Label {
          objectName: "availableCount"
          anchors.verticalCenter: parent.verticalCenter
          text: "残り <size=46><color=#0096ff>" + vm.HistoricalRewardCount.AvailableCount + "</color></size> 回"
          weight: Theme.bold
        }
        Button {
          objectName: "add"
          height: Theme.touchSmall
          size: Theme.sizeSmall
          tone: "plain"
          icon: "plus"
          text: "増やす"
          dimmed: !vm.HistoricalRewardCount.IsIncrementReceiveCountEnabled
          onClicked: act("AddHistoricalRewardAvailableCount")
        }
      }
    }
  }
}
