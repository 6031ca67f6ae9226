import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  onPressed: button => act("Press", button)

  Picture { id: sign; anchors.verticalCenter: parent.verticalCenter; key: vm.Team.Picture; width: Theme.card; height: width; fillMode: Picture.Fit }
  Column {
    anchors { left: sign.right; leftMargin: Theme.gapXL; right: parent.right; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapM
    Label { width: parent.width; text: vm.Team.Name; size: Theme.sizeTitle; weight: Theme.heavy }
    Label { width: parent.width; wrap: true; text: vm.Team.Description; lineHeight: 1.4 }
  }
}
