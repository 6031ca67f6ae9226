import QtQuick
import Game
import "../kit"

Page {
  id: page

  // ---- The teams
  List {
    id: emblems
    objectName: "categoryScrollView"
    width: Theme.touchLarge * 1.1
    height: parent.height
    rows: vm.Emblems
    emptyText: ""
    delegate: Card {
      required property var row
      required property int index
      objectName: "team"
      width: ListView.view.width
      height: width
      selected: row.Selected
      sound: "TabSwitch"
      onClicked: act("SelectTeam", index)
      Picture { anchors { fill: parent; margins: Theme.gapM } key: row.Picture; fillMode: Picture.Fit }
    }
  }

  // ---- Who they are
  Item {
    id: head
    anchors { left: emblems.right; leftMargin: Theme.gapXXL; right: parent.right }
    height: Theme.touchLarge * 1.4
    Picture { id: logo; height: parent.height; width: height * 3.2; key: vm.Team.Logo; fillMode: Picture.Fit }
    Label { visible: !logo.implicitWidth; anchors { left: logo.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter } text: vm.Team.Name; size: Theme.sizeHeading; weight: Theme.heavy; outline: Theme.paper; outlineWidth: 0.12 }
    Picture { id: schoolLogo; anchors.right: parent.right; height: parent.height; width: height * 3.2; key: vm.School.Logo; fillMode: Picture.Fit }
    Label { objectName: "schoolNameText"; visible: !schoolLogo.implicitWidth; anchors { right: schoolLogo.left; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } text: vm.School.Name; size: Theme.sizeTitle; weight: Theme.bold; outline: Theme.paper; outlineWidth: 0.12 }
  }
  Row {
    id: cards
    anchors { horizontalCenter: head.horizontalCenter; top: head.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
    spacing: Theme.gapL
    readonly property real share: (head.width - 4 * spacing) / 5
    Repeater {
      model: vm.Cards
      Touch {
        id: card
        required property var row
        required property int index
        objectName: "card"
        width: cards.share
        height: cards.height
        scale: pressed ? 0.97 : 1
        onHoveredChanged: if (hovered) act("Point", index)
        onClicked: act("MoveToCharacterProfile", index)

        readonly property int entrance: vm.Entrances
        onEntranceChanged: entering.restart()
        Component.onCompleted: entering.restart()
        SequentialAnimation {
          id: entering
          PropertyAction { target: inside; property: "opacity"; value: 0 }
          PropertyAction { target: plate; property: "fall"; value: 120 }
          PauseAnimation { duration: 50 * Math.max(0, card.index) }
          ParallelAnimation {
            NumberAnimation { target: inside; property: "opacity"; to: 1; duration: 200 }
            NumberAnimation { target: plate; property: "fall"; to: 0; duration: 200; easing.type: Easing.OutQuint }
          }
        }
        Item {
          id: inside
          anchors.fill: parent
          Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.glass; border: Theme.edge; borderColor: Theme.paper; lift: card.hovered ? Theme.liftCard : Theme.liftLow; shadow: Theme.shade }
          Illustration { anchors { fill: parent; margins: Theme.edge } shape: "360x640"; radius: Theme.radiusL - Theme.edge; key: row.Picture; grey: row.IsOwned ? 0 : 1; opacity: row.IsOwned ? 1 : 0.55 }
          Item {
            id: plate
            property real fall: 0
            y: parent.height - height + fall
            width: parent.width
            height: width * 0.36
            Picture { id: written; anchors.fill: parent; key: row.NamePlate; fillMode: Picture.Fit }
            Label { visible: !written.implicitWidth; anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapL } align: Label.Center; text: row.Name; size: Theme.sizeText; weight: Theme.heavy; outline: Theme.paper; outlineWidth: 0.12; overflow: Label.Marquee }
          }
        }
      }
    }
  }
}
