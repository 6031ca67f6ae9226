import QtQuick
import Game
import "../icons"
import "../kit"

// A place as a map: the player comes down to it, and the pins pop up where somebody could be.
Item {
  id: page
  anchors.fill: parent
  readonly property var area: vm.Area
  readonly property real shown: Math.max(width / Theme.stageWidth, height / Theme.stageHeight)  // it covers the screen

  Repeater {
    model: page.area.Pins
    AreaPin {
      objectName: "pin"
      x: page.width / 2 + row.X * page.shown - width / 2
      y: page.height / 2 - row.Y * page.shown - height / 2
      pin: row
      turn: index
      isHere: page.visible
      onClicked: act("SelectPin", index)
    }
  }

  Panel {
    x: Theme.gapXXL
    y: Theme.headerRoom + Theme.gapM
    width: 600
    height: told.height + 2 * Theme.gapL
    Behavior on height { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
    Touch { anchors.fill: parent }
    Item {    // the paper rolls out over the text
      anchors.fill: parent
      clip: true
      Column {
        id: told
        anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
        spacing: Theme.gapS
        Item {
          width: parent.width
          height: Theme.touchSmall
          Label { objectName: "areaName"; anchors { left: parent.left; right: toggle.left; verticalCenter: parent.verticalCenter } text: page.area.Name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
          IconButton {
            id: toggle
            objectName: "openAndCloseButton"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            icon: vm.IsDescriptionOpen ? "up" : "info"
            onClicked: act("ToggleDescriptionOpen")
          }
        }
        Label { objectName: "areaDescription"; visible: vm.IsDescriptionOpen; width: parent.width; wrap: true; text: page.area.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
        OutingsLeft { width: parent.width; day: page.area.Day }
      }
    }
  }
}
