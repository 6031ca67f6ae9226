import QtQuick
import Game

// One thing in full: its picture stands free on the left, and a sheet tells about it on the right.
Page {
  id: page
  property alias tabs: tabs.rows
  property alias current: tabs.current
  property real share: 0.5
  // Where what stands on the sheet can be little, it tells its height. The sheet then lies beside the picture's middle.
  property real needs: Infinity
  signal picked(int index)
  default property alias sheet: inside.data
  property alias figure: figure.data

  content: [
    Item { id: figure; width: parent.width * (1 - page.share) - Theme.gapL; height: parent.height },
    Panel {
      anchors.right: parent.right
      width: parent.width * page.share
      y: Math.round((parent.height - height) / 2)
      height: Math.round(Math.min(parent.height, page.needs + inside.anchors.topMargin + Theme.gapXL))
      Touch { anchors.fill: parent }
      Tabs {
        id: tabs
        visible: count > 0
        anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
        onPicked: index => page.picked(index)
      }
      Item {
        id: inside
        anchors {
          fill: parent
          margins: Theme.gapXL
          topMargin: tabs.visible ? tabs.height + 2 * Theme.gapL : Theme.gapXL
        }
      }
    }
  ]
}
