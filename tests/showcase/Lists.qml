import QtQuick
import Game
import "../../game_ui/kit"

Item {
  id: lists
  property int picked: 1
  SectionTitle { id: first; width: 760; text: "一覧"; note: "並びは長さを問いません"; Tag { text: vm.Missions.length + "件" } }
  List {
    objectName: "missions"
    anchors { top: first.bottom; topMargin: Theme.gapM; bottom: parent.bottom }
    width: 760
    rows: vm.Missions
    delegate: Card {
      required property var row
      required property int index
      width: ListView.view.width
      height: 132
      interactable: !row.Locked
      Icon {
        id: sign
        x: Theme.gapL
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.sizeDisplay
        name: row.Icon
        size: Theme.sizeHeading
        color: Theme.azure
      }
      Column {
        anchors {
          left: sign.right
          leftMargin: Theme.gapM
          right: claim.left
          rightMargin: Theme.gapM
          verticalCenter: parent.verticalCenter
        }
        spacing: Theme.gapS
        Label { width: parent.width; text: row.Name; weight: Theme.bold; color: Theme.ink; overflow: Label.Marquee }
        ProgressBar {
          width: parent.width
          amount: row.Done / row.Goal
          text: row.Done + " / " + row.Goal
          tone: row.Done >= row.Goal ? "good" : "primary"
        }
      }
      Button {
        id: claim
        anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        width: 190
        height: Theme.touchSmall + Theme.gapS
        size: Theme.sizeSmall
        text: row.Done >= row.Goal ? "受け取る" : "移動"
        tone: row.Done >= row.Goal ? "accent" : "plain"
      }
    }
  }
  SectionTitle { id: second; x: 800; width: parent.width - x; text: "ならび" }
  Grid {
    objectName: "items"
    anchors { top: second.bottom; topMargin: Theme.gapM; left: second.left; right: parent.right }
    height: 420
    rows: vm.Items
    delegate: Item {
      required property var row
      required property int index
      width: GridView.view.cellWidth - Theme.gapM
      height: GridView.view.cellHeight
      Card {
        anchors.centerIn: parent
        selected: index === lists.picked
        badge: row.Badge ?? ""
        onClicked: lists.picked = index
        Picture { anchors { fill: parent; margins: Theme.gapXS } key: row.Picture; radius: Theme.radiusM }
        Label {
          anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapS }
          text: "×" + row.Count
          weight: Theme.heavy
          color: Theme.ink
          outline: Theme.paper
          outlineWidth: 0.16
        }
      }
    }
  }
  List {
    anchors { left: second.left; right: parent.right; bottom: parent.bottom }
    height: 240
    rows: vm.Nothing
    emptyText: "届いているプレゼントはありません"
  }
}
