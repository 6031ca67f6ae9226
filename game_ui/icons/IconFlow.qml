import QtQuick
import "../kit"

// Icons side by side in as many lines as they need. Its height is known at once, for cells of a list.
//
//   IconFlow { width: 900; icons: row.Rewards; onPicked: index => act("Select", index) }
Item {
  id: flow
  property var icons
  property size cell: Qt.size(Theme.card, Theme.card)
  readonly property int columns: Math.max(1, Math.floor((width + Theme.gapM) / (cell.width + Theme.gapM)))
  readonly property int lines: Math.ceil(entries.count / columns)
  signal picked(int index)

  implicitHeight: lines * (cell.height + Theme.gapM) - (lines ? Theme.gapM : 0)
  Repeater {
    id: entries
    model: flow.icons
    IconCard {
      required property int index
      required property var modelData
      objectName: "icon"
      x: index % flow.columns * (flow.cell.width + Theme.gapM)
      y: Math.floor(index / flow.columns) * (flow.cell.height + Theme.gapM)
      width: flow.cell.width
      height: flow.cell.height
      icon: modelData
      onClicked: flow.picked(index)
    }
  }
}
