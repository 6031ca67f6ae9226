import QtQuick

// Where notices appear, over everything but dialogs of the system.
Item {
  property string component: "Toast"
  anchors.fill: parent
  Toast {
    objectName: "center"
    anchors.centerIn: parent
    visible: false
    opacity: 0
  }
  Banner {
    objectName: "top"
    anchors { top: parent.top; topMargin: Theme.headerRoom; horizontalCenter: parent.horizontalCenter }
    visible: false
    opacity: 0
  }
}
