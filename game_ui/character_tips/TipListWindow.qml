import QtQuick
import Game
import "../kit"

// What each value of a trait means. That of the student from whom the player comes is marked.
ModalWindow {
  frame: vm.Frame
  size: vm.Tips.length > 1 ? ModalWindow.SmallLong : ModalWindow.Small
  onPressed: button => act("Press", button)

  Column {
    objectName: "guideModalHole"
    anchors.verticalCenter: parent.verticalCenter
    width: parent.width
    spacing: Theme.gapM
    Repeater {
      model: vm.Tips
      Box {
        required property var row
        required property int index
        objectName: "tip" + index
        width: parent.width
        height: Math.min(Theme.card, (parent.parent.height + Theme.gapM) / vm.Tips.length - Theme.gapM)
        radius: Theme.radiusL
        color: Theme.desk
        border: row.IsSelected ? Theme.edge : Theme.lineWidth
        borderColor: row.IsSelected ? Theme.fukushia : Theme.line
        Picture { id: sign; x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; key: row.Picture; width: Theme.touch; height: width; fillMode: Picture.Fit }
        Column {
          anchors { left: sign.right; leftMargin: Theme.gapL; right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapXS
          Label { width: parent.width; text: row.Title; size: Theme.sizeLarge; weight: Theme.heavy }
          Label { width: parent.width; wrap: true; text: row.Description; size: Theme.sizeSmall; lineHeight: 1.3 }
        }
      }
    }
  }
}
