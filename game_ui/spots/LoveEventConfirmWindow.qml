import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  okDimmed: !vm.Model.CanExecute
  onPressed: button => act("Press", button)
  Row {
    id: who
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapXL
    ThingIcon { id: face; width: Theme.tile; height: width; icon: vm.Model.Icon }
    Column {
      anchors.verticalCenter: parent.verticalCenter
      width: 520
      Label { objectName: "nameText"; width: parent.width; text: vm.Model.Name; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
      Label { objectName: "baseNameText"; width: parent.width; text: vm.Model.BaseName; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink }
      Row {
        spacing: Theme.gapM
        Label { anchors.verticalCenter: parent.verticalCenter; text: "残り回数"; size: Theme.sizeSmall; color: Theme.inkSoft }
        Label { objectName: "beforeText"; anchors.verticalCenter: parent.verticalCenter; text: vm.Model.Before; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeText; color: Theme.tropicalOrange }
        Label { objectName: "afterText"; anchors.verticalCenter: parent.verticalCenter; text: vm.Model.After; size: Theme.sizeLarge; weight: Theme.heavy }
      }
    }
  }
  Label {
    objectName: "infoText"
    anchors { left: parent.left; right: parent.right; top: who.bottom; bottom: skip.top; margins: Theme.gapS }
    align: Label.Center
    wrap: true
    text: vm.Model.InfoText
    color: Theme.ink
  }
  CheckBox {
    id: skip
    objectName: "skipToggleButton"
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    opacity: vm.Model.IsSkipEnabled ? 1 : 0.5
    checked: vm.ShouldSkip
    text: "シナリオをスキップ"
    onClicked: act("ToggleShouldSkip")
  }
}
