import QtQuick
import "../kit"

// One place of the maze. It comes out of the depth when the player gets there, and is left behind afterwards.
Item {
  id: place
  property string name
  readonly property bool isHere: vm.Screen.Panel === name
  readonly property int step: vm.Screen.Place
  property real near: 0  // -1 ahead, 1 behind

  anchors.fill: parent
  enabled: isHere && !vm.Screen.IsLeaving
  opacity: isHere ? 1 : 0
  visible: opacity > 0
  Behavior on opacity { NumberAnimation { duration: 100 } }
  transform: Scale {
    origin { x: place.width / 2; y: place.height / 2 }
    xScale: 1 + 0.07 * place.near
    yScale: xScale
  }
  function pass(from, to) { passing.from = from; passing.to = to; passing.restart() }
  onIsHereChanged: isHere ? pass(-1, 0) : pass(0, 1)
  onStepChanged: if (isHere) pass(-1, 0)
  NumberAnimation { id: passing; target: place; property: "near"; duration: Theme.slow; easing.type: Theme.settle }
}
