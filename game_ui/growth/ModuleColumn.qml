import QtQuick
import "../icons"
import "../kit"

// The modules that a student wears, one below the other, as large as there is room.
//   ModuleColumn { height: parent.height; icons: vm.Model.Modules; onPicked: index => act("SelectSlot", index) }
Column {
  id: column
  property var icons
  signal picked(int index)
  readonly property real side: (height + spacing) / Math.max(1, icons.length) - spacing
  width: side
  spacing: Theme.gapM
  Repeater {
    model: column.icons
    IconCard {
      required property var row
      required property int index
      objectName: "module"
      width: column.side
      height: width
      icon: row
      onClicked: column.picked(index)
    }
  }
}
