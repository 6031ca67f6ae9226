import QtQuick
import Game
import "../kit"
import "../icons"

// Friends who have come as far as this place.
ListWindow {
  rows: vm.Players
  emptyText: "まだだれもいません"
  delegate: Card {
    id: card
    required property int index
    required property var row
    objectName: "player"
    width: ListView.view.width
    height: 128
    longPress: 0
    onClicked: act("OpenProfile", index)
    ThingIcon {
      id: face
      x: Theme.gapL
      anchors.verticalCenter: parent.verticalCenter
      width: 96
      height: 96
      icon: card.row.PlayerIconArgs
    }
    Label {
      anchors { left: face.right; leftMargin: Theme.gapL; right: rank.left; verticalCenter: parent.verticalCenter }
      text: card.row.Name
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
    }
    Tag {
      id: rank
      objectName: "rankText"
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      text: "ランク " + card.row.Rank
    }
  }
}
