import QtQuick
import Game

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)

  ListView {
    objectName: "scrollView"
    anchors.fill: parent
    clip: true
    spacing: Theme.gapM
    model: vm.Choices
    delegate: Button {
      required property var row
      width: ListView.view.width
      tone: "plain"
      text: row.Text
      onClicked: act("Choose", row.Key)
    }
  }
}
