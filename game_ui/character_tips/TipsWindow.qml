import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: text.y + text.height + Theme.gapXXL + (vm.Position ? places.height : attributes.height)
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
    AttributeChart { id: attributes; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } visible: vm.Position === 0 }
    PositionChart {
      id: places
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
      visible: vm.Position !== 0
      position: vm.Position
    }
  }
}
