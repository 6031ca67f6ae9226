import QtQuick
import Game

// A place over which the player can swipe to what comes before and after: `Swipe { onSwiped: by => act("Turn", by) }`.
Touch {
  id: swipe
  property real threshold: 200
  property bool done: false
  signal swiped(int by)    // 1 to the left, towards the next; -1 to the right

  onDown: done = false
  onDragged: moved => {
    if (done || Math.hypot(moved.x, moved.y) < threshold) return
    done = true
    if (Math.abs(moved.x) > Math.abs(moved.y)) swiped(moved.x < 0 ? 1 : -1)
  }
}
