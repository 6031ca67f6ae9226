import QtQuick
import Game
import "../kit"

// What is to be copied, and into what.
ModalWindow {
  frame: vm.Frame
  size: vm.Parties.count > 1 ? ModalWindow.Medium : ModalWindow.SmallWide
  onPressed: button => act("Press", button)

  Column {
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead { objectName: "title"; visible: !!text; text: vm.Question }
    Repeater {
      model: vm.Parties
      Column {
        required property int index
        required property var row
        width: parent.width
        spacing: Theme.gapL
        Icon {
          anchors.horizontalCenter: parent.horizontalCenter
          visible: parent.index > 0
          name: "down"
          size: Theme.sizeHeading
          color: Theme.azure
        }
        PartyCell {
          objectName: "party"
          width: parent.width
          party: parent.row
          onBuffPicked: act("OpenBuffDetail", parent.index)
        }
      }
    }
  }
}
