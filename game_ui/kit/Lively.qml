import QtQuick
import Game

// A movement that asks to be noticed: `Lively on scale { shown: card.selected; NumberAnimation { … } NumberAnimation { … } }`.
// It goes on as long as somebody plays, and ends where its last part leads when nobody has touched anything for a while.
SequentialAnimation {
  property bool shown: true
  running: shown && Player.isHere
  loops: Animation.Infinite
  alwaysRunToEnd: true
}
