import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  okTone: "danger"
  okDimmed: !vm.HasReason
  onPressed: button => act("Press", button)
  Row {
    id: who
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapL
    ThingIcon { width: Theme.touchLarge; height: width; icon: vm.Icon }
    Label { objectName: "nameText"; anchors.verticalCenter: parent.verticalCenter; text: vm.UserName; size: Theme.sizeLarge; weight: Theme.heavy }
  }
  Column {
    anchors { horizontalCenter: parent.horizontalCenter; top: who.bottom; topMargin: Theme.gapL }
    spacing: Theme.gapS
    Repeater {
      model: vm.Reasons
      CheckBox {
        required property var row
        objectName: "reason" + row.Reason
        text: row.Text
        checked: row.IsOn
        onClicked: act("RefreshReasons", row.Reason)
      }
    }
  }
}
