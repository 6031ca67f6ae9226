import QtQuick
import Game

// Three dots that hop one after another while something is on its way.
Row {
  id: loading
  property real size: Theme.touch
  property color color: Theme.azure
  height: size
  spacing: size * 0.12
  Repeater {
    model: 3
    Box {
      id: dot
      width: loading.size * 0.22
      height: width
      radius: Theme.roundEnds
      color: loading.color
      y: loading.size / 2 - height / 2
      SequentialAnimation on y {
        loops: Animation.Infinite
        running: loading.visible
        PauseAnimation { duration: index * Theme.brisk }
        NumberAnimation { to: loading.size * 0.18; duration: Theme.calm; easing.type: Easing.OutQuad }
        NumberAnimation { to: loading.size * 0.39; duration: Theme.calm; easing.type: Easing.InQuad }
        PauseAnimation { duration: (3 - index) * Theme.brisk }
      }
    }
  }
}
