import QtQuick

// A screen below the header. What stands in it has room on all sides.
Item {
  id: page
  default property alias content: inside.data
  property int headerRoom: Theme.headerRoom
  property int footerRoom: 0  // `Theme.footerRoom` where the header shows its footer
  anchors.fill: parent
  Item {
    id: inside
    anchors {
      fill: parent
      topMargin: page.headerRoom
      leftMargin: Theme.gapXXL
      rightMargin: Theme.gapXXL
      bottomMargin: Theme.gapXL + page.footerRoom
    }
  }
}
