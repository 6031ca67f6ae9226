import QtQuick
import Game

// `Slider { value: vm.Model.Volume; to: 100; onMoved: value => act("SetVolume", value) }`. The value shows above the
// handle while it is held.
Touch {
  id: slider
  property real value: 0
  property real from: 0
  property real to: 100
  property real step: 1
  signal moved(real value)
  signal released(real value)

  property real held: value
  readonly property real shown: pressed ? held : value
  readonly property real share: to > from ? Math.max(0, Math.min(1, (shown - from) / (to - from))) : 0
  readonly property real room: width - handle.width

  function follow(x) {
    let raw = from + (to - from) * Math.max(0, Math.min(1, (x - handle.width / 2) / room))
    let next = step > 0 ? Math.min(to, from + Math.round((raw - from) / step) * step) : raw
    if (next === held) return
    held = next
    moved(next)
  }

  implicitWidth: 480
  implicitHeight: Theme.touchSmall
  keeps: true
  onDown: at => { held = value; follow(at.x) }
  onDragged: (by, at) => follow(at.x)
  onUp: released(held)

  Box {
    id: track
    anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
    height: Theme.gapM
    radius: Theme.roundEnds
    color: Theme.line
    colorTo: Theme.desk
    Box {
      width: handle.x + handle.width / 2
      height: parent.height
      radius: Theme.roundEnds
      color: Theme.tones[slider.interactable ? "primary" : "off"].top
      colorTo: Theme.tones[slider.interactable ? "primary" : "off"].bottom
    }
  }
  Box {
    id: handle
    x: slider.share * slider.room
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.sizeHeading
    height: width
    radius: Theme.roundEnds
    color: Theme.paper
    colorTo: Theme.paperTo
    border: Theme.edge
    borderColor: slider.interactable ? Theme.azure : Theme.wildBlueYonder
    lift: Theme.liftLow
    shadow: Theme.shade
    scale: slider.pressed ? 1.12 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }
  }
  Box {
    anchors.horizontalCenter: handle.horizontalCenter
    y: slider.pressed ? -72 : 0
    opacity: slider.pressed ? 1 : 0
    visible: opacity > 0
    width: Math.max(number.implicitWidth + Theme.gapXL, Theme.touchSmall)
    height: Theme.sizeHeading
    radius: Theme.roundEnds
    color: Theme.ink
    Label {
      id: number
      anchors.centerIn: parent
      text: slider.shown
      size: Theme.sizeSmall
      weight: Theme.bold
      color: Theme.inkOnColor
    }
    Behavior on y { NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
}
