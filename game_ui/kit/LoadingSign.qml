import QtQuick

// In the corner of a cover that stays for a while. Short waits don't show it.
Item {
  anchors.fill: parent
  Loading {
    id: loading
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
    SequentialAnimation on opacity {
      running: loading.visible
      PropertyAction { value: 0 }
      PauseAnimation { duration: Theme.slow }
      NumberAnimation { to: 1; duration: Theme.calm }
    }
  }
}
