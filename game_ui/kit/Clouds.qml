import QtQuick

// A bank of clouds that drifts a little, down to the lower edge: `Clouds { y: parent.height * 0.9; side: 300 }`.
Item {
  id: clouds
  property color tone: Theme.white
  property real side: 300  // of the largest
  property real drift: 0
  width: parent.width
  height: parent.height - y
  SequentialAnimation on drift {
    running: clouds.visible
    loops: Animation.Infinite
    NumberAnimation { from: -40; to: 40; duration: 16000; easing.type: Easing.InOutSine }
    NumberAnimation { from: 40; to: -40; duration: 16000; easing.type: Easing.InOutSine }
  }
  Repeater {
    model: Math.ceil(clouds.width / (clouds.side * 0.62)) + 2
    Rectangle {
      readonly property real across: clouds.side * [1, 0.72, 0.86, 0.6, 0.94][index % 5]
      x: (index - 1) * clouds.side * 0.62 - across / 2 + clouds.drift
      y: -across / 2 + clouds.side * [0.1, 0.18, 0, 0.2, 0.06][index % 5]
      width: across
      height: across
      radius: across / 2
      color: clouds.tone
    }
  }
  Rectangle { y: clouds.side * 0.2; width: parent.width; height: Math.max(0, parent.height - y); color: clouds.tone }
}
