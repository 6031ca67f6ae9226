import QtQuick
import Game
import "../kit"

// The hall of fame: a shelf for each kind of ranking, with its leaders on it. Each card leads to the whole ranking.
Page {
  id: page
  footerRoom: Theme.footerRoom

  Item {
    id: side
    width: parent.width - Math.min(1380, parent.width * 0.76) - Theme.gapXL
    height: parent.height
    Item {    // she stands behind the button
      anchors { fill: parent; topMargin: -Theme.headerRoom; bottomMargin: receive.visible ? receive.height / 2 : -Theme.footerRoom }
      clip: true
      Figure {
        objectName: "navigator"
        key: page.visible ? "SCS/n10001" : ""
        x: parent.width / 2
        y: Theme.headerRoom + side.height + Theme.footerRoom + 2.2 * Theme.card
        scale: 0.88
      }
    }
    Button {
      id: receive
      objectName: "receiveButton"
      visible: !vm.Model.DisableReward
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
      icon: "gift"
      text: "報酬をすべて受け取る"
      dimmed: !vm.Model.CanReceiveRewards
      onClicked: act("ReceiveRewards")
    }
  }

  Panel {
    id: hall
    readonly property bool isSingle: all.count === 1 && vm.Model.Shelves.get(0).Cards.length === 1
    anchors { right: parent.right; rightMargin: isSingle ? Theme.card : 0; verticalCenter: parent.verticalCenter }
    width: Math.min(isSingle ? 940 : 1380, parent.width * 0.76)
    height: Math.min(parent.height, all.count * 400)    // a single shelf needs no whole wall
    Touch { anchors.fill: parent }
    Column {
      id: shelves
      property int arrived: 0
      function nextArrival() { return arrived++ }
      anchors { fill: parent; margins: Theme.gapL }
      spacing: Theme.gapM
      readonly property real share: (height - (all.count - 1) * spacing) / Math.max(1, all.count)
      Repeater {
        id: all
        model: vm.Model.Shelves
        Item {
          id: shelf
          required property int index
          required property var row
          width: parent.width
          height: shelves.share
          SectionTitle { id: name; height: Theme.sizeHeading; text: shelf.row.Text }
          Row {    // fewer than three stand in the middle
            anchors { top: name.bottom; topMargin: Theme.gapS; bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
            spacing: Theme.gapM
            Repeater {
              id: covers
              model: shelf.row.Cards
              PlayerCard {
                required property var modelData
                required property int index
                objectName: "playerCard"
                readonly property int places: hall.isSingle ? 1 : Math.max(3, covers.count)
                width: (shelf.width - (places - 1) * Theme.gapM) / places
                height: parent.height
                leader: modelData
                onClicked: act("MoveToDetails", shelf.index, index)
              }
            }
          }
        }
      }
    }
  }
}
