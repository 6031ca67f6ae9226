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
      property var relics
      anchors.horizontalCenter: parent.horizontalCenter
      visible: relics.length > 0
      spacing: Theme.gapS
      Tag { anchors.horizontalCenter: parent.horizontalCenter; text: section.text; tone: section.tone; strong: true }
      Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gapM
        Repeater {
          model: section.relics
          Column {
            id: relic
            required property var row
            width: Theme.card
            spacing: Theme.gapXS
            ThingIcon { objectName: "relic"; anchors.horizontalCenter: parent.horizontalCenter; width: Theme.touchLarge + Theme.gapM; height: width; icon: relic.row.Icon }
            Label { width: parent.width; align: Label.Center; text: relic.row.Name; size: Theme.sizeNote; weight: Theme.bold; color: Theme.ink }
          }
        }
      }
    }
    Section { objectName: "receivedRelicContainer"; text: "手に入れたレリック"; tone: "good"; relics: vm.Model.Received }
    Section { objectName: "lostRelicContainer"; text: "失ったレリック"; tone: "danger"; relics: vm.Model.Lost }
  }
}
