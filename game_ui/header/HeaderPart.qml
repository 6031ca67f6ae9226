import QtQuick
import "../kit"

// A part of the header, which comes from its edge of the screen and goes back there.
Item {
  id: part
  property bool shown: false
  property bool wasShown: false  // its pictures wait for that: another page may need the line
  onShownChanged: if (shown) wasShown = true
  property real fromX: 0
  property real fromY: 0
  enabled: shown  // on its way out it takes no press: what comes next would be missed
  opacity: shown ? 1 : 0
  visible: opacity > 0
  transform: Translate { x: (1 - part.opacity) * part.fromX; y: (1 - part.opacity) * part.fromY }
  Behavior on opacity { NumberAnimation { duration: part.shown ? Theme.calm : Theme.brisk; easing.type: Theme.settle } }
}
