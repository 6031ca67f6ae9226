import QtQuick
import Game

Item {
  width: 800; height: 600
  Touch {
    objectName: "claim"
    width: 200; height: 80
    onClicked: act("Claim", 1)
  }
  Text { objectName: "title"; y: 100; text: vm.Model.Title }
  ListView {
    objectName: "cards"
    y: 200; width: 400; height: 200
    model: vm.Model.Cards
    delegate: Rectangle {
      required property var row
      required property int index
      objectName: "card"
      width: 400; height: 40
      Text { text: row.Name }
      Touch { anchors.fill: parent; onClicked: act("Pick", index, row.Name) }
    }
  }
  Touch { objectName: "tab"; x: 300; width: 80; height: 80 }
  Touch { objectName: "tab"; x: 400; width: 80; height: 80 }
  Text { objectName: "best"; y: 500; text: vm.Model.Cards.length ? vm.Model.Cards.get(0).Name : "" }
}
