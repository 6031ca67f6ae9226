import QtQuick
import Game
import "../kit"
import "../trophy"

ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.y + list.needs
  okDimmed: !vm.SelectedTrophy.HasTrophy
  onPressed: button => act("Press", button)

  Column {
    id: chosen
    width: parent.width
    spacing: Theme.gapS
    Trophy { objectName: "selectedTrophy"; anchors.horizontalCenter: parent.horizontalCenter; trophy: vm.SelectedTrophy.Args; interactable: false }
    Label {
      objectName: "selectedTrophyName"
      width: parent.width
      align: Label.Center
      text: vm.SelectedTrophy.Name
      size: Theme.sizeLarge
      weight: Theme.heavy
      overflow: Label.Marquee
    }
    Label {
      objectName: "selectedTrophyIntroduction"
      width: parent.width
      align: Label.Center
      text: vm.SelectedTrophy.Introduction
      size: Theme.sizeSmall
      color: Theme.inkSoft
    }
  }
  List {
    id: list
    objectName: "ranks"
    anchors { fill: parent; topMargin: chosen.height + Theme.gapL }
    rows: vm.Trophys
    delegate: Item {
      id: place
      required property var row
      required property int index
      width: ListView.view.width
      height: 120
      TrophyCell {
        objectName: "rank"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 560
        height: parent.height
        title: place.row
        onClicked: act("SelectIndex", place.index)
      }
    }
  }
}
