import QtQuick
import "../../../game_ui/kit"
import "../../../game_ui/tutorial_guide"

// A screen that guides point to.
Item {
  anchors.fill: parent
  Button { objectName: "first"; x: 200; y: 200; text: "一つ目" }
  Button { objectName: "second"; x: 1200; y: 800; text: "二つ目" }
  Button {
    id: below
    objectName: "below"
    x: 200; y: 500; width: 300; text: "印のある"; onClicked: {}
    Item { objectName: "inside"; anchors { fill: parent; margins: Theme.gapM } }
  }
  Item { objectName: "over"; x: below.x - Theme.gapS; y: below.y - Theme.gapS; width: 200; height: below.height + 2 * Theme.gapS }
  Item { objectName: "area"; x: 600; y: 100; width: 800; height: 400; Button { objectName: "aside"; text: "片すみ"; onClicked: {} } }
  Item {
    objectName: "row"; x: 600; y: 900; width: 420; height: 100
    Button { objectName: "left"; width: 200; height: 100; text: "左"; onClicked: {} }
    Button { objectName: "right"; x: 220; width: 200; height: 100; text: "右"; onClicked: {} }
  }
  Loader {
    x: 200; y: 800
    active: vm.HasTab ?? false
    sourceComponent: Button { objectName: "late"; text: "あとから"; onClicked: {} }
  }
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
