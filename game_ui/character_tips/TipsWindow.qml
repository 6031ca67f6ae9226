import QtQuick
import Game
import "../kit"

ModalWindow {
  id: window
  readonly property bool tellsPlaces: vm.Position !== "Unknown"
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: text.y + text.height + Theme.gapXXL + (tellsPlaces ? places.height : attributes.height)
  onPressed: button => act("Press", button)

  Item {
    objectName: "guideModalHole"
    anchors.fill: parent
    Row {
      id: head
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapM
      Picture { visible: vm.Tip.Picture; key: vm.Tip.Picture; width: Theme.touchLarge; height: width; fillMode: Picture.Fit }
      Label { height: Theme.touchLarge; text: vm.Tip.Title; size: Theme.sizeDisplay; weight: Theme.heavy }
    }
    Lead {
      id: text
      objectName: "guideAppropriateStatusHole"
      anchors { top: head.bottom; topMargin: Theme.gapL }
      text: vm.Tip.Description
    }
    AttributeChart { id: attributes; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } visible: !window.tellsPlaces }
    PositionChart {
      id: places
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
      visible: window.tellsPlaces
      position: vm.Position
    }
  }
}
