import QtQuick
import Game
import "../kit"

// A student with how much of her strength is left: `StatusIcon { icon: row.Icon; hpPercent: row.HpPercent }`. Without a
// number there is only the icon.
Item {
  id: status
  property alias icon: thing.icon
  property var hpPercent
  implicitWidth: thing.implicitWidth
  implicitHeight: thing.implicitHeight + (bar.visible ? bar.height + Theme.gapS : 0)

  ThingIcon { id: thing; width: parent.width; height: width * implicitHeight / implicitWidth }
  ProgressBar {
    id: bar
    anchors { top: thing.bottom; topMargin: Theme.gapS }
    visible: typeof status.hpPercent === "number"
    width: parent.width
    tone: status.hpPercent > 50 ? "good" : status.hpPercent > 20 ? "warm" : "danger"
    amount: (status.hpPercent ?? 0) / 100
    text: "HP " + Math.round(status.hpPercent ?? 0) + "%"
  }
}
