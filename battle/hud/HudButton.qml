import QtQuick
import Game
import "../../game_ui/kit"

// A button over the battle. While its function is locked it tells why instead.
Touch {
  id: button
  property string icon
  property string text
  property bool on: false
  property bool locked: false
  signal chosen()
  signal refused()
  readonly property var look: Theme.tones[locked ? "off" : on ? "primary" : "plain"]
  width: 78
  height: 78
  onClicked: locked ? refused() : chosen()

  Box {
    id: face
    anchors.fill: parent
    radius: Theme.radiusM
    color: button.look.top
    colorTo: button.look.bottom
    edge: Theme.edge
    edgeColor: button.look.edge
    lift: Theme.liftLow
    shadow: Theme.shade
    pressed: button.pressed ? 1 : 0
    Behavior on pressed { NumberAnimation { duration: Theme.quick } }
  }
  Item {
    width: parent.width
    height: parent.height - face.edge
    y: face.edge * face.pressed
    Icon {
      anchors { centerIn: parent; verticalCenterOffset: button.text ? -12 : 0 }
      name: button.icon
      size: button.text ? Theme.sizeLarge : Theme.sizeTitle
      color: button.look.text
    }
    Label {
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapXS }
      visible: button.text
      text: button.text
      size: Theme.sizeText
      weight: Theme.heavy
      color: button.look.text
    }
  }
  Box {
    anchors { right: parent.right; top: parent.top; margins: -8 }
    visible: button.locked
    width: 34
    height: 34
    radius: Theme.roundEnds
    color: Theme.phone
    Icon { anchors.centerIn: parent; name: "lock"; size: Theme.sizeNote; color: Theme.paper }
  }
}
