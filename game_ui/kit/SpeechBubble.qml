import QtQuick

// What a character on the screen says. It stands beside the point at which the speech begins, on the side that
// `direction` names, and is gone without a text.
Bubble {
  id: bubble
  enum Direction { LeftTop, LeftBottom, RightTop, RightBottom, Anywhere }
  property int direction: SpeechBubble.Anywhere
  property point at
  readonly property bool isLeft: direction === SpeechBubble.LeftTop || direction === SpeechBubble.LeftBottom
  readonly property bool isAbove: direction === SpeechBubble.LeftTop || direction === SpeechBubble.RightTop

  // At a place of the canvas, counted from its lower left corner.
  function stand(x, y) {
    let canvas = parent
    while (canvas.parent && canvas.objectName !== "canvas") canvas = canvas.parent
    at = parent.mapFromItem(canvas, x, canvas.height - y)
  }
  // Stays long enough to be read to the end, and fades.
  function startHide() { hiding.restart() }
  onTextChanged: { hiding.stop(); opacity = 1 }

  x: at.x - (direction === SpeechBubble.Anywhere ? width / 2 : isLeft ? width - Theme.gapXXL : Theme.gapXXL)
  y: at.y - (isAbove ? height + Theme.gapM : -Theme.gapM)
  tail: direction === SpeechBubble.Anywhere ? Bubble.None : isAbove ? Bubble.Down : Bubble.Up
  tailAt: isLeft ? width - Theme.gapXXL : Theme.gapXXL
  visible: text && opacity > 0
  SequentialAnimation {
    id: hiding
    PauseAnimation { duration: 1854 }
    NumberAnimation { target: bubble; property: "opacity"; to: 0; duration: 1146 }
  }
}
