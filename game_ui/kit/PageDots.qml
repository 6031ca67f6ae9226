import QtQuick
import Game

// Which of several pages is shown: a dot for each, and a long one for this.
Row {
  id: dots
  property int count
  property int current
  property real size: Theme.gapS
  property color rest: Theme.line

  visible: count > 1
  spacing: size
  Repeater {
    model: dots.count
    Box {
      required property int index
      readonly property bool isShown: index === dots.current
      width: isShown ? 2.5 * dots.size : dots.size
      height: dots.size
      radius: Theme.roundEnds
      color: isShown ? Theme.azure : dots.rest
      lift: Theme.gapXS
      shadow: Theme.shade
      Behavior on width { NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
    }
  }
}
