import QtQuick
import Game

// A switch: `Toggle { checked: vm.Model.Vibrates; onClicked: act("SwitchVibration") }`.
Touch {
  id: toggle
  property bool checked: false
  implicitWidth: Theme.touchSmall * 1.7
  implicitHeight: Theme.touchSmall * 0.85
  sound: checked ? "" : "ChaekPop"
  opacity: interactable ? 1 : Theme.dimmed

  Box {
    anchors.fill: parent
    radius: Theme.roundEnds
    color: toggle.checked ? Theme.tones.primary.bottom : Theme.line
    colorTo: toggle.checked ? Theme.tones.primary.top : Theme.desk
    Behavior on color { ColorAnimation { duration: Theme.brisk } }
  }
  Box {
    x: toggle.checked ? parent.width - width - Theme.gapXS : Theme.gapXS
    y: Theme.gapXS
    width: height * (toggle.pressed ? 1.2 : 1)
    height: parent.height - 2 * Theme.gapXS
    radius: Theme.roundEnds
    color: Theme.paper
    colorTo: Theme.paperTo
    lift: Theme.liftLow
    shadow: Theme.shade
    Behavior on x { NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
    Behavior on width { NumberAnimation { duration: Theme.quick } }
  }
}
