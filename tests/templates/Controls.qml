import QtQuick
import Game
import "../../game_ui/kit"

Item {
  anchors.fill: parent
  Flickable {
    width: 600; height: 300; contentHeight: 900
    Slider { objectName: "slider"; width: 500; value: vm.Volume; onMoved: value => act("Moved", value) }
  }
  Stepper { objectName: "stepper"; x: 700; value: vm.Count; to: 5; answers: false; onPicked: value => act("Picked", value) }
  TextField { objectName: "field"; y: 400; limit: 4; onEdited: text => act("Edited", text) }
  List {
    id: list
    objectName: "list"
    x: 1300; width: 400; height: 500
    rows: vm.Rows
    opensAt: vm.OpensAt
    delegate: Card {
      required property var row
      required property int index
      objectName: "row"
      width: 300
      height: 100
      onClicked: act("Tapped", row)
      onLongPressed: act("Held", row)
    }
  }
  Arrows { x: 1000; y: 600; width: 250; height: 100; onTurned: by => list.turn(by, 9000) }
  Loader {
    anchors.fill: parent
    active: vm.Asks
    sourceComponent: ModalWindow {
      frame: vm.Frame
      onPressed: button => act("Pressed", button)
    }
  }
}
