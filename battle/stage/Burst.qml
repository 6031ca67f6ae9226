import QtQuick

// Bursts out when it is shown, downwards from its upper edge, since faces are above it. It fades before it is taken away.
Item {
  id: root
  property bool isLarge: false
  default property alias content: body.data
  readonly property real wide: body.childrenRect.width
  readonly property real high: body.childrenRect.height

  Item {
    id: body
    y: (scale - 1) * childrenRect.height / 2
    SequentialAnimation {
      running: root.visible
      PropertyAction { target: body; property: "opacity"; value: 1 }
      NumberAnimation {
        target: body; property: "scale"; from: root.isLarge ? 2.6 : 1.9; to: 1
        duration: 150; easing.type: Easing.OutBack; easing.overshoot: 2.4
      }
      PauseAnimation { duration: 560 }
      ParallelAnimation {
        NumberAnimation { target: body; property: "opacity"; to: 0; duration: 240; easing.type: Easing.InQuad }
        NumberAnimation { target: body; property: "scale"; to: 0.86; duration: 240 }
      }
    }
  }
}
