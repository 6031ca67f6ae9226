import QtQuick
import Game
import "../kit"

Item {
  id: home
  anchors.fill: parent

  Touch {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: !vm.IsUiActive
    onClicked: act("ShowUi", true)
  }
  Item {
    objectName: "ui"
    anchors.fill: parent
    opacity: vm.IsUiActive ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }

    Column {
      anchors { left: parent.left; top: parent.top; leftMargin: Theme.gapXL; topMargin: Theme.headerRoom + Theme.gapXL }
      spacing: Theme.gapM
      IconButton { objectName: "screenOnButton"; icon: "eye"; onClicked: act("ShowUi", false) }
      IconButton { objectName: "homeSettingsButton"; icon: "palette"; onClicked: act("MoveToHomeSettings") }
      Button {
        objectName: "flashSaleButton"
        visible: vm.FlashSale
        icon: "bolt"
        tone: "warm"
        text: vm.FlashSale
        onClicked: act("OpenFlashSaleWindow")
      }
    }
    component Change: IconButton {
      implicitWidth: Theme.touch
      visible: vm.CanChangeBackground ?? false
      anchors.verticalCenter: parent.verticalCenter
    }
    Change { objectName: "backgroundChangeLeftButton"; anchors { left: parent.left; leftMargin: Theme.gapL } icon: "left"; onClicked: act("ChangeBackground", -1) }
    Change { objectName: "backgroundChangeRightButton"; anchors { right: parent.right; rightMargin: Theme.gapL } icon: "right"; onClicked: act("ChangeBackground", 1) }
  }
}
