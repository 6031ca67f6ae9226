import QtQuick
import Game

Item {
  anchors.fill: parent
  Label { text: vm.Title + vm.Student.Name }
  Label { y: 100; width: 60; text: "文化祭の準備を手伝ってくれる人を探しています" }
  Label { y: 200; visible: parent.height > 1200; text: "小さい"; size: 12 }
  component Key: Touch { width: 200; height: 100; onClicked: act("Press") }
  Key { objectName: "outside"; x: parent.width - 80; y: 300 }
  Key { objectName: "below"; y: 600 }
  Key { objectName: "above"; x: 20; y: 610 }
}
