import QtQuick
import Game
import "../kit"

// What a gacha is about, and what holds for all of them.
ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: scroll.needs
  onPressed: button => act("Press", button)
  Scroll {
    id: scroll
    objectName: "scrollView"
    anchors.fill: parent
    Column {
      width: parent.width
      spacing: Theme.gapL
      Repeater {
        model: [vm.Model.Details, vm.Model.Cautions]
        Box {
          required property string modelData
          width: parent.width
          height: words.height + 2 * Theme.gapL
          radius: Theme.radiusM
          color: Theme.desk
          Label {
            id: words
            anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapL }
            wrap: true
            lineHeight: 1.6
            text: modelData
          }
        }
      }
    }
  }
}
