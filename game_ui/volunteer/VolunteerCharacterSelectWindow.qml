import QtQuick
import Game
import "../icons"
import "../kit"

// The note of a job on the left, and on the right whoever could take the place that is chosen there.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: !vm.CanBegin
  firstDimmed: !vm.CanFill
  firstIcon: "users"
  onPressed: button => act("Press", button)

  Column {
    id: left
    width: 640
    spacing: Theme.gapL
    VolunteerJob {
      objectName: "volunteerCell"
      width: parent.width
      height: 320
      job: vm.Job
      picks: true
      sound: ""
      onSlotPicked: place => act("SelectSlot", place)
      onRewardPicked: act("OpenRewardDetail")
    }
    Row {
      x: Theme.gapL
      spacing: Theme.gapM
      Avatar { width: Theme.card; height: width; picture: "ICS/n10001"; interactable: false }
      Bubble {
        anchors.verticalCenter: parent.verticalCenter
        maximumWidth: 340
        tail: Bubble.None
        text: vm.CanBegin ? "準備できました！\nいつでも出発できますよ" : "緑の枠の場所を\nだれにお願いしますか？"
      }
    }
  }
  IconGrid {
    anchors { left: left.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    size: Theme.tile - Theme.gapS
    itemName: "candidate"
    rows: vm.Characters
    emptyText: "条件に合う生徒がいません"
    emptyBy: "n10002"
    onPicked: index => act("SelectCharacter", index)
  }
}
