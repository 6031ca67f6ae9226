import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: panel.implicitHeight
  onPressed: button => act("Press", button)
  CircleInformationPanel {
    id: panel
    anchors.fill: parent
    circle: vm.Circle
    canCopy: true
    onNameEdited: text => act("EditName", text)
    onIntroductionEdited: text => act("EditIntroduction", text)
    onJoinTypePicked: type => act("SwitchJoinType", type)
    onEmblemPicked: act("ChooseEmblem")
    onCopied: act("CopyCircleId")
  }
}
