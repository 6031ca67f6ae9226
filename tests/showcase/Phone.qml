import QtQuick
import Game
import "../../game_ui/kit"

PhonePage {
  title: "トーク"
  clock: "16:42"
  onBack: showcase.opened = ""
  List {
    anchors.fill: parent
    rows: vm.Talks
    delegate: Card {
      required property var row
      width: ListView.view.width
      height: 124
      badge: row.New ?? ""
      Avatar {
        id: face
        x: Theme.gapM
        anchors.verticalCenter: parent.verticalCenter
        implicitWidth: 88
        picture: vm.Face
      }
      Column {
        anchors {
          left: face.right
          leftMargin: Theme.gapM
          right: parent.right
          rightMargin: Theme.gapM
          verticalCenter: parent.verticalCenter
        }
        Label { width: parent.width; text: row.Name; weight: Theme.bold; color: Theme.ink }
        Label {
          width: parent.width
          text: row.Text
          size: Theme.sizeSmall
          color: Theme.inkSoft
          overflow: Label.Elide
        }
      }
    }
  }
}
