import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  onPressed: button => act("Press", button)
  Column {
    anchors.centerIn: parent
    spacing: Theme.gapL
    component Section: Column {
      id: section
      property string text
      property string tone
      property var icons
      anchors.horizontalCenter: parent.horizontalCenter
      visible: icons.length > 0
      spacing: Theme.gapM
      Tag { anchors.horizontalCenter: parent.horizontalCenter; text: section.text; tone: section.tone; strong: true }
      Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gapM
        Repeater {
          model: section.icons
          ThingIcon { objectName: "relic"; width: Theme.touchLarge + Theme.gapXL; height: width; icon: row }
        }
      }
    }
    Section { objectName: "receivedRelicContainer"; text: "手に入れたレリック"; tone: "good"; icons: vm.Model.Received }
    Section { objectName: "lostRelicContainer"; text: "失ったレリック"; tone: "danger"; icons: vm.Model.Lost }
  }
}
