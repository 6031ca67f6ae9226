import QtQuick
import Game
import "../icons"
import "../kit"

ListPage {
  id: page
  readonly property bool isHistory: vm.Model.IsHistory
  footerRoom: Theme.footerRoom
  categories: vm.Categories
  current: vm.Current
  onPicked: index => act("Pick", index)
  rows: vm.Model.Cells
  emptyText: isHistory ? "受け取ったプレゼントはまだありません" : "新しいプレゼントはありません"

  delegate: Card {
    id: present
    required property var row
    required property int index
    objectName: "present"
    width: ListView.view.width
    height: Theme.touchLarge + Theme.gapL
    onClicked: act("OpenDetailWindow", index)

    ThingIcon {
      id: thing
      anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      width: Theme.touchLarge
      height: width
      icon: present.row.Icon
    }
    Column {
      anchors {
        left: thing.right
        leftMargin: Theme.gapL
        right: waiting.left
        rightMargin: Theme.gapL
        verticalCenter: parent.verticalCenter
      }
      spacing: Theme.gapS
      Label { objectName: "message"; width: parent.width; text: present.row.Message; weight: Theme.bold; overflow: Label.Marquee }
      Label { text: present.row.DateText; size: Theme.sizeNote; color: Theme.inkSoft }
    }
    Row {
      id: waiting
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      visible: !present.row.IsReceived
      width: visible ? implicitWidth : 0
      Tag { anchors.verticalCenter: parent.verticalCenter; tone: "warm"; text: "あと" + present.row.RemainingTimeText }
      Button {
        objectName: "receive"
        height: Theme.touchSmall
        width: Theme.card
        size: Theme.sizeSmall
        text: "受取"
        onClicked: act("Receive", present.index)
      }
    }
  }
  footer: [
    Label {
      height: Theme.touch
      text: vm.Model.CautionText
      size: Theme.sizeNote
      color: Theme.inkSoft
    },
    Button {
      objectName: "receiveAll"
      visible: !page.isHistory
      text: "一括受取"
      dimmed: !vm.Model.Cells.length
      onClicked: act("ReceiveAll")
    }
  ]
}
