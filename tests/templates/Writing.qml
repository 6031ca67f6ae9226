import QtQuick
import Game
import "../../game_ui/kit"

Item {
  anchors.fill: parent
  TextField { objectName: "line"; next: area; limit: 6; onEdited: text => act("Edited", text); onFinished: text => act("Finished", text) }
  TextArea { id: area; objectName: "area"; y: 150; width: 300; lines: 2; limit: 40; onEdited: text => act("Edited", text) }
  Stepper { objectName: "stepper"; y: 400; to: 50; onPicked: value => act("Picked", value) }
  WrittenText {
    objectName: "name"
    y: 550
    width: 600
    height: 60
    draft: "Name"
    text: vm.Name
    typed: vm.Name
    editable: true
    onWritten: text => act("Written", text)
  }
  Button { objectName: "elsewhere"; y: 700; text: "…"; onClicked: act("Pressed", 0) }
  Loader {
    anchors.fill: parent
    active: vm.IsCovered
    sourceComponent: Touch { onClicked: act("Pressed", 1); Rectangle { anchors.fill: parent; color: Theme.backdrop } }
  }
  Button { objectName: "close"; x: 600; leaves: true; text: "…"; onClicked: act("Left", 1) }
  Button { objectName: "back"; x: 900; isWayBack: true; text: "…"; onClicked: act("Left", 0) }
}
