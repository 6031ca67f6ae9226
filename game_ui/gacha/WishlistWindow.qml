import QtQuick
import Game
import "../icons"
import "../kit"

// Whom the player wishes for: four students of each of four attributes.
ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  okDimmed: !vm.IsComplete
  busy: vm.IsSaving
  onPressed: button => act("Press", button)
  Column {
    anchors.centerIn: parent
    spacing: Theme.gapM
    Repeater {
      model: vm.Rows
      Item {
        id: attribute
        required property int index
        required property var modelData
        width: 1180
        height: 152
        Panel { anchors.fill: parent; radius: Theme.radiusM; lift: Theme.liftLow }
        Picture { x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; width: 72; height: width; key: attribute.modelData.Picture; fillMode: Picture.Fit }
        Label { x: 120; anchors.verticalCenter: parent.verticalCenter; width: 250; text: attribute.modelData.Attribute; size: Theme.sizeLarge; weight: Theme.bold }
        Row {
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapL
          Repeater {
            model: attribute.modelData.Icons
            IconCard {
              required property int index
              required property var modelData
              objectName: "wish"
              width: 128
              height: width
              icon: modelData
              onClicked: act("Choose", attribute.index, index)
            }
          }
        }
      }
    }
  }
}
