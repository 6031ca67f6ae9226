import QtQuick
import Game
import "../kit"

// A map of the sea, with an island for everything that there is to do beside the main story.
Page {
  id: page
  footerRoom: Theme.footerRoom
  readonly property var places: [[0.14, 0.18], [0.44, 0], [0.76, 0.12], [0.2, 1], [0.52, 0.8], [0.84, 0.96]]

  Effect { anchors.centerIn: parent; key: "VE/mapseagritter"; visible: true }
  Repeater {
    model: vm.Buttons
    Item {
      id: island
      required property int index
      required property var row
      readonly property var place: page.places[index]
      x: place[0] * (page.width - 2 * Theme.gapXXL) - width / 2
      y: place[1] * (parent.height - height) + Theme.gapL
      width: 300
      height: 290    // with its beach

      // Sand, and a meadow on it.
      Box { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: tile.bottom } width: 320; height: 150; radius: Theme.roundEnds; color: Theme.land.Normal.road; lift: Theme.liftLow; shadow: Theme.shade }
      Box { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: tile.bottom; verticalCenterOffset: -Theme.gapS } width: 276; height: 112; radius: Theme.roundEnds; color: Theme.land.Normal.grass; colorTo: Theme.land.Normal.grassTo }
      Tile {
        id: tile
        objectName: "content"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 240
        icon: island.row.Icon
        text: island.row.Text
        locked: island.row.IsLock
        badge: island.row.IsNotice ? "!" : ""
        interactable: !island.row.IsLock
        onClicked: act("Select", island.index)
        onHoveredChanged: act("Point", island.index, hovered)
      }
      Row {
        anchors { horizontalCenter: parent.horizontalCenter; top: tile.bottom; topMargin: Theme.gapS }
        spacing: Theme.gapS
        Tag { visible: text; strong: true; tone: "good"; text: island.row.Status }
        Icon { visible: island.row.HasMark; name: "sparkle"; size: Theme.sizeText; color: Theme.gold.bottom }
      }
      Label { anchors { horizontalCenter: parent.horizontalCenter; top: tile.bottom; topMargin: Theme.gapS } visible: island.row.IsLock; wrap: true; align: Label.Center; text: island.row.LockMessage; size: Theme.sizeNote; weight: Theme.bold; color: Theme.ink }
      Icon {
        id: pin
        anchors.horizontalCenter: parent.horizontalCenter
        y: -height - 30 * jump
        property real jump: 0
        visible: vm.Pointed === island.index
        name: "pin"
        size: Theme.sizeHeading
        color: Theme.fukushia
        Lively on jump {
          shown: pin.visible
          NumberAnimation { from: 0; to: 1; duration: 500; easing.type: Easing.OutQuad }
          NumberAnimation { from: 1; to: 0; duration: 500; easing.type: Easing.InQuad }
        }
      }
    }
  }
}
