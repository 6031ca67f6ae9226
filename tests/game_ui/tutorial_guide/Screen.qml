import QtQuick
import "../../../game_ui/kit"
import "../../../game_ui/tutorial_guide"

// A screen that guides point to.
Item {
  anchors.fill: parent
  Button { objectName: "first"; x: 200; y: 200; text: "一つ目" }
  Button { objectName: "second"; x: 1200; y: 800; text: "二つ目" }
  List {
    x: 1500; y: 400; width: 300; height: 400
    rows: vm.Students
    delegate: Card {
      required property var row
      objectName: row
      width: ListView.view.width
      height: Theme.touch
      onClicked: act("Greet", row)
    }
  }
  GuideArrow { objectName: "miningArrow"; x: 400; y: 600; visible: false }
  GuideArrow { objectName: "presentArrow"; x: 600; y: 600; visible: false }
}
