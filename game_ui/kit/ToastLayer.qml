import QtQuick

// Where notices appear, over everything but dialogs of the system.
Item {
  property string component: "Toast"
  anchors.fill: parent
  Toast { objectName: "center"; visible: false; opacity: 0 }
  Banner { objectName: "top"; visible: false; opacity: 0 }
}
