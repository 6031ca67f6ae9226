import QtQuick
import Game

// In the corner of a cover that stays for a while. Short waits don't show it. Over a page it has a ground of its own, and
// stands above the footer.
Item {
  id: sign
  property bool isOverPage: false
  anchors.fill: parent
  Box {
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL; bottomMargin: sign.isOverPage ? Theme.footerRoom : Theme.gapXL }
    width: dots.width + (sign.isOverPage ? 2 * Theme.gapL : 0)
    height: dots.height
    radius: Theme.roundEnds
    color: sign.isOverPage ? Theme.paper : "transparent"
    lift: sign.isOverPage ? Theme.liftLow : 0
    shadow: Theme.shade
    Loading { id: dots; anchors.centerIn: parent }
    SequentialAnimation on opacity {
      running: dots.visible
      PropertyAction { value: 0 }
      PauseAnimation { duration: Theme.slow }
      NumberAnimation { to: 1; duration: Theme.calm }
    }
  }
}
