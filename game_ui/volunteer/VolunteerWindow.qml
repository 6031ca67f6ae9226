import QtQuick
import Game
import "../kit"

// The board on which school and town look for helping hands.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  needs: board.y + board.needs
  okDimmed: !vm.CanReceive
  firstDimmed: !vm.CanBeginAll
  onPressed: button => act("Press", button)

  Item {
    id: tools
    width: parent.width
    height: Theme.touch
    Row {
      anchors.verticalCenter: parent.verticalCenter
      x: Theme.gapM
      spacing: Theme.gapM
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "clipboard"; size: Theme.sizeTitle; color: Theme.azure }
      Label { anchors.verticalCenter: parent.verticalCenter; text: "今日の活動"; size: Theme.sizeText; weight: Theme.bold; color: Theme.inkSoft }
      Label {
        objectName: "activityCountText"
        anchors.verticalCenter: parent.verticalCenter
        text: vm.DailyCount.Remaining + "/" + vm.DailyCount.Maximum
        size: Theme.sizeTitle
        weight: Theme.heavy
      }
    }
    Row {
      anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      Box {
        anchors.verticalCenter: parent.verticalCenter
        width: price.width + 2 * Theme.gapL
        height: Theme.touchSmall
        radius: Theme.roundEnds
        color: Theme.desk
        Row {
          id: price
          anchors.centerIn: parent
          spacing: Theme.gapS
          Picture { anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeTitle; height: width; key: "TEII/gem" }
          Label { objectName: "creditCountText"; anchors.verticalCenter: parent.verticalCenter; text: vm.GemCount; size: Theme.sizeText; weight: Theme.heavy }
        }
      }
      Button {
        objectName: "updateVolunteerButton"
        anchors.verticalCenter: parent.verticalCenter
        height: Theme.touchSmall
        size: Theme.sizeSmall
        tone: "plain"
        icon: "refresh"
        text: "リスト更新"
        dimmed: !vm.CanUpdate
        onClicked: act("OpenVolunteerUpdateWindow")
      }
      IconButton { objectName: "helpButton"; anchors.verticalCenter: parent.verticalCenter; icon: "question"; onClicked: act("OpenHelp") }
    }
  }
  Grid {
    id: board
    objectName: "scrollView"
    anchors { left: parent.left; right: parent.right; top: tools.bottom; bottom: parent.bottom; topMargin: Theme.gapS }
    cell: Qt.size(510, 284)
    gap: Theme.gapL
    rows: vm.Jobs
    emptyText: "今日の活動はすべて終わりました"
    delegate: Item {
      required property var row
      required property int index
      width: board.cellWidth
      height: board.cellHeight
      VolunteerJob {
        objectName: "volunteer"
        y: Theme.gapM
        width: parent.width
        job: row
        onClicked: act("SelectVolunteer", index)
      }
    }
  }
}
