import QtQuick
import Game

// A window with a face of its own in place of the usual frame. It comes, dims what lies behind it, and goes like all
// others; its `sheet` springs towards the player.
//
//   FreeWindow { sheet: card; Panel { id: card; … } }
Item {
  id: free
  readonly property string arrival: "modal"
  property bool dims: true    // until it shares the backdrop of its layer
  property Item sheet
  property bool isComing: popping.running    // a window whose words come later says so, too
  signal popped()
  signal missed()             // a touch beside the sheet
  function pop() {
    if (sheet) popping.restart()
    popped()
  }
  anchors.fill: parent

  NumberAnimation { id: popping; target: free.sheet; property: "scale"; from: 0.92; to: 1; duration: Theme.calm; easing.type: Theme.spring }
  Touch {
    anchors.fill: parent
    sound: ""
    onClicked: free.missed()
    Rectangle { anchors.fill: parent; visible: free.dims; color: Theme.backdrop }
  }
}
