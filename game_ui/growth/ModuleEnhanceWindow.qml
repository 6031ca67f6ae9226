import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  okReady: !vm.Model.IsMaxEnhance
  okDimmed: !vm.Model.CanEnhance
  onPressed: button => button === ModalWindow.Ok ? act("Execute") : act("Press", button)

  Column {
    id: modules
    spacing: Theme.gapM
    Repeater {
      model: vm.Model.Modules
      IconCard {
        required property var row
        required property int index
        objectName: "module"
        icon: row
        onClicked: act("SelectSlot", index)
      }
    }
  }
  Item {
    anchors { left: modules.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }

    Column {
      visible: !vm.Model.IsMaxEnhance
      width: parent.width
      spacing: Theme.gapM
      Lead { text: vm.Model.Lead }
      Stepper {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !vm.Model.IsTierUp
        value: vm.Model.Target
        from: vm.Model.Least
        to: vm.Model.Most
        hasReset: true
        onPicked: level => act("Choose", level)
      }
      Column {
        objectName: "guideMaterialsHole"
        width: parent.width
        Repeater { model: vm.Model.Costs; CurrencyCard { required property var row; width: parent.width; card: row } }
      }
      Column {
        width: parent.width
        Repeater {
          model: vm.Model.Changes
          ChangeRow {
            required property var row
            width: parent.width
            name: row.Name ? row.Title + "　" + row.Name : row.Title
            before: row.Before
            after: row.After
          }
        }
      }
    }
    MessageText { anchors.fill: parent; visible: vm.Model.IsMaxEnhance; text: "最大まで強化されています" }
  }
}
