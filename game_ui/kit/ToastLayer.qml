import QtQuick

// Where notices appear, over everything but dialogs of the system.
Item {
  property string component: "Toast"
  anchors.fill: parent
  Toast {
    objectName: "center"
    anchors { centerIn: parent; verticalCenterOffset: isAbove ? Theme.gapM + (height - parent.height) / 2 : 0 }
    visible: false
    opacity: 0
  }
  Banner {
    objectName: "top"
    // Between the purse and what stands on a page, beside the title and what there is to do at home.
    anchors { top: parent.top; right: parent.right; topMargin: Theme.headerRoom + Theme.gapXL - height; rightMargin: Theme.headerSide + 2 * Theme.gapXXL }
    visible: false
    opacity: 0
  }
}
