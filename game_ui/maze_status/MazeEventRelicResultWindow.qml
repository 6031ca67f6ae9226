import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: relics.height
  onPressed: button => act("Press", button)
  Column {
    id: relics
    anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapL
    component Section: Column {
      id: section
      property string text
      property string tone
      property var relics
      width: parent.width
      visible: relics.length > 0
      spacing: Theme.gapS
      Tag { anchors.horizontalCenter: parent.horizontalCenter; text: section.text; tone: section.tone; strong: true }
      List {
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, count * (Theme.card + spacing))
        height: Theme.card
        across: true
        rows: section.relics
        delegate: Column {
          id: relic
          required property var row
          width: Theme.card
          spacing: Theme.gapXS
          ThingIcon { objectName: "relic"; anchors.horizontalCenter: parent.horizontalCenter; width: Theme.touchLarge + Theme.gapM; height: width; icon: relic.row.Icon }
          Label { width: parent.width; align: Label.Center; text: relic.row.Name; size: Theme.sizeNote; weight: Theme.bold; color: Theme.ink }
        }
      }
    }
    Section { objectName: "receivedRelicContainer"; text: "手に入れたレリック"; tone: "good"; relics: vm.Model.Received }
    Section { objectName: "lostRelicContainer"; text: "失ったレリック"; tone: "danger"; relics: vm.Model.Lost }
  }
}
