import QtQuick
import Game
import "../icons"
import "../kit"

// The districts on the left, and their worlds: where the player is known, their face looks back.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: Math.max(groups.needs, worlds.needs)
  onPressed: button => act("Press", button)

  List {
    id: groups
    width: Theme.card + Theme.touchLarge
    height: parent.height
    rows: vm.Groups
    emptyText: ""
    delegate: Touch {
      id: group
      required property var row
      required property int index
      readonly property bool on: index === vm.Current
      objectName: "worldGroup"
      width: ListView.view.width
      height: Theme.touch
      sound: on ? "" : "TabSwitch"
      onClicked: act("SelectWorldGroup", index)
      Box {
        anchors.fill: parent
        radius: Theme.radiusM
        color: group.on ? Theme.tones.primary.top : Theme.tab
        colorTo: group.on ? Theme.tones.primary.bottom : Theme.tabTo
      }
      Label {
        anchors { fill: parent; leftMargin: Theme.gapM; rightMargin: Theme.gapM }
        align: Label.Center
        text: group.on ? "<sprite name=wing_pink_left>" + group.row.Name + "<sprite name=wing_pink_right>" : group.row.Name
        weight: Theme.bold
        color: group.on ? Theme.white : Theme.inkBlue
      }
    }
  }
  Grid {
    id: worlds
    objectName: "worlds"
    anchors { fill: parent; leftMargin: groups.width + Theme.gapXXL }
    cell: Qt.size((width - gap) / 2 - 1, Theme.card + Theme.gapXL)
    rows: vm.Worlds
    emptyText: vm.EmptyText
    delegate: Item {
      id: place
      required property var row
      required property int index
      width: GridView.view.cellWidth
      height: GridView.view.cellHeight
      Card {
        objectName: "world"
        width: parent.width - Theme.gapM
        height: parent.height - Theme.gapM
        selected: place.row.IsSelected
        onClicked: act("SelectWorld", place.index)
        Row {
          id: heading
          x: Theme.gapL
          y: Theme.gapM
          spacing: Theme.gapM
          Icon { anchors.verticalCenter: parent.verticalCenter; name: "globe"; size: Theme.sizeLarge; color: Theme.azure }
          Label { objectName: "worldNameText"; text: place.row.Name; size: Theme.sizeLarge; weight: Theme.heavy }
          Tag { visible: place.row.IsNew; anchors.verticalCenter: parent.verticalCenter; strong: true; tone: "accent"; text: "NEW" }
        }
        Item {
          visible: place.row.HasUser
          anchors { left: parent.left; right: parent.right; top: heading.bottom; bottom: parent.bottom; margins: Theme.gapM; leftMargin: Theme.gapL }
          ThingIcon { id: face; width: height; height: parent.height; icon: place.row.Icon }
          Column {
            anchors { left: face.right; leftMargin: Theme.gapM; right: parent.right; verticalCenter: parent.verticalCenter }
            spacing: Theme.gapXS
            Label { objectName: "userNameText"; width: parent.width; text: place.row.UserName; weight: Theme.bold }
            Label { width: parent.width; text: "ランク " + place.row.Rank; size: Theme.sizeSmall; color: Theme.inkSoft }
          }
        }
        Row {
          visible: !place.row.HasUser
          anchors { horizontalCenter: parent.horizontalCenter; top: heading.bottom; topMargin: Theme.gapXL }
          spacing: Theme.gapM
          Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: place.row.IsGrayout ? "lock" : "add"
            size: Theme.sizeHeading
            color: place.row.IsGrayout ? Theme.inkFaint : Theme.azure
          }
          Label {
            anchors.verticalCenter: parent.verticalCenter
            text: place.row.IsGrayout ? "まだはじめられません" : "新しくはじめる"
            size: Theme.sizeSmall
            weight: Theme.bold
            color: place.row.IsGrayout ? Theme.inkSoft : Theme.inkBlue
          }
        }
        opacity: place.row.IsGrayout ? Theme.dimmed : 1
      }
    }
  }
}
