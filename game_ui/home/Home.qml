import QtQuick
import Game
import "../kit"

Item {
  id: home
  anchors.fill: parent

  Item {
    objectName: "stage"
    property string component: "HomeStage"
    anchors.fill: parent

    Item {
      objectName: "spineContainer"
      anchors.fill: parent
      opacity: 0
      Repeater {
        model: 2
        Item {
          objectName: "spinePoint"
          property real position: 50  // percent of the room's width
          x: room.x + room.width * Math.max(0, Math.min(100, position)) / 100
          y: home.height + 580
          scale: 1.15
          width: 0
          height: 0
        }
      }
      Item { id: room; anchors { fill: parent; leftMargin: Theme.touchLarge; rightMargin: Theme.headerSide + Theme.gapL } }
    }
    HomeBubble { objectName: "speechBubble" }
  }

  Touch {
    objectName: "playSpeechButton"
    property bool swiped: false
    anchors.fill: parent
    onDown: swiped = false
    onDragged: moved => {
      if (swiped || Math.abs(moved.x) < 200 || Math.abs(moved.x) < Math.abs(moved.y)) return
      swiped = true
      act("ChangeBackground", moved.x < 0 ? 1 : -1)
    }
  }
  Touch {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: !ui.shown && !(vm.IsMoviePlaying ?? false)
    isWayBack: true
    onClicked: act("ShowUi", true)
  }

  Item {
    id: ui
    readonly property bool shown: vm.IsUiActive ?? false
    objectName: "ui"
    anchors.fill: parent
    opacity: shown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }

    Column {
      anchors { left: parent.left; top: parent.top; leftMargin: Theme.gapL; topMargin: Theme.headerRoom + Theme.gapXL }
      spacing: Theme.gapM
      IconButton { objectName: "screenOnButton"; icon: "eye"; onClicked: act("ShowUi", false) }
      IconButton { objectName: "homeSettingsButton"; icon: "palette"; onClicked: act("MoveToHomeSettings") }
      IconButton {
        objectName: "sevenDaysMissionButton"
        visible: vm.SevenDaysMission.IsShown ?? false
        icon: "calendar"
        tone: "accent"
        badge: vm.SevenDaysMission.HasBadge ? "!" : ""
        onClicked: act("MoveToSevenDaysMission")
      }
      Button {
        objectName: "flashSaleButton"
        visible: text
        icon: "bolt"
        tone: "warm"
        text: vm.FlashSale ?? ""
        onClicked: act("OpenFlashSaleWindow")
      }
    }
    component Change: IconButton {
      implicitWidth: Theme.touch
      visible: vm.CanChangeBackground ?? false
      anchors.verticalCenter: parent.verticalCenter
    }
    Change { objectName: "backgroundChangeLeftButton"; anchors { left: parent.left; leftMargin: Theme.gapL } icon: "left"; onClicked: act("ChangeBackground", -1) }
    Change { objectName: "backgroundChangeRightButton"; anchors { right: parent.right; rightMargin: Theme.headerSide + 2 * Theme.gapL } icon: "right"; onClicked: act("ChangeBackground", 1) }
  }

  Button {
    objectName: "skipButton"
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
    visible: vm.IsMoviePlaying ?? false
    icon: "skip"
    text: "スキップ"
  }
}
