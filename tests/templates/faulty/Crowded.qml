import QtQuick
import Game

Item {
  anchors.fill: parent
  Touch { objectName: "beside"; x: 520; width: 200; height: 100; onClicked: act("Press") }
  Item {
    width: 400
    height: 100
    Row {
      objectName: "shelf"
      Repeater { model: vm.Things; Rectangle { objectName: "thing"; width: 100; height: 90 } }
    }
  }
}
