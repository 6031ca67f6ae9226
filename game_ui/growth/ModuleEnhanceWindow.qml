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

  ModuleColumn { id: modules; height: parent.height; icons: vm.Model.Modules; onPicked: index => act("SelectSlot", index) }
  Item {
    anchors { left: modules.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    visible: !vm.Model.IsMaxEnhance

    Column {
      width: parent.width
      spacing: Theme.gapM
      Lead { text: vm.Model.Lead }
      Stepper {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !vm.Model.IsTierUp
        value: vm.Model.Target
        from: vm.Model.Least
        to: vm.Model.Most
        onPicked: level => act("Choose", level)
        onRefused: by => act("Refuse", by)
      }
      CurrencyCards { objectName: "guideMaterialsHole"; width: parent.width; cards: vm.Model.Costs }
    }
    Box {
      anchors.bottom: parent.bottom
      width: parent.width
      height: changes.height + 2 * Theme.gapM
      visible: vm.Model.Changes.length > 0
      radius: Theme.radiusL
      color: Theme.desk
      Column {
        id: changes
        anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
        Repeater {
          model: vm.Model.Changes
          ChangeRow {
            required property var row
            width: parent.width
            height: Theme.touchSmall
            name: row.Name ? row.Title + "　" + row.Name : row.Title
            before: row.Before
            after: row.After
          }
        }
      }
    }
  }
  MessageText { anchors { fill: parent; leftMargin: modules.width }  visible: vm.Model.IsMaxEnhance; text: "最大まで強化されています" }
}
