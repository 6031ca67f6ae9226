import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  id: modal
  readonly property var tab: vm.Models.length ? vm.Models.get(vm.Current) : null
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: vm.IsMazeLocked
  onPressed: button => act("Press", button)

  Tabs {
    id: tabs
    anchors.horizontalCenter: parent.horizontalCenter
    width: parent.width * 0.6
    rows: vm.Models
    current: vm.Current
    onPicked: index => act("Select", index)
  }
  component Sum: Row {
    property string name
    property string value
    spacing: Theme.gapS
    Label { anchors.verticalCenter: parent.verticalCenter; text: name; size: Theme.sizeSmall; color: Theme.inkSoft }
    Label { text: value; weight: Theme.heavy; color: Theme.ink }
  }
  Row {
    id: sums
    anchors { horizontalCenter: parent.horizontalCenter; top: tabs.bottom; topMargin: Theme.gapL }
    spacing: Theme.gapXXL
    Sum { name: "HP"; value: modal.tab?.Hp ?? "" }
    Sum { name: "攻撃力"; value: modal.tab?.Attack ?? "" }
    Sum { name: "防御力"; value: modal.tab?.Defense ?? "" }
  }
  Row {
    id: items
    anchors { left: parent.left; right: parent.right; top: sums.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    spacing: Theme.gapL
    Repeater {
      model: modal.tab?.Items ?? []
      Card {
        id: item
        required property var modelData
        readonly property var row: modelData
        objectName: "equipment"
        width: (items.width - 3 * Theme.gapL) / 4
        height: items.height
        onClicked: act("OpenItem", row.Id)
        ThingIcon { id: icon; anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapL } icon: item.row.Icon }
        Column {
          anchors { left: parent.left; right: parent.right; top: icon.bottom; margins: Theme.gapL }
          spacing: Theme.gapS
          Label { width: parent.width; align: Label.Center; text: item.row.Name; weight: Theme.heavy; color: Theme.ink }
          Repeater {
            model: [["Lv", item.row.Level], ["HP", item.row.Hp], ["攻撃力", item.row.Attack], ["防御力", item.row.Defense]]
            Item {
              required property var modelData
              width: parent.width
              height: Theme.sizeTitle
              Label { anchors.verticalCenter: parent.verticalCenter; text: modelData[0]; size: Theme.sizeNote; color: Theme.inkSoft }
              Label { anchors { right: parent.right; verticalCenter: parent.verticalCenter } text: modelData[1]; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
            }
          }
        }
      }
    }
  }
}
