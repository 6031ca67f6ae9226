import QtQuick
import Game
import "../kit"
import "../icons"

// Whom this quest or maze favours: `BonusCharacters { icons: vm.Model.BonusCharacters; onClicked: act("OpenBonus") }`.
Touch {
  id: bonus
  property alias icons: students.model
  implicitWidth: row.width
  implicitHeight: row.height
  sound: "ok"

  Row {
    id: row
    spacing: Theme.gapS
    Column {
      anchors.verticalCenter: parent.verticalCenter
      Tag { tone: "accent"; strong: true; text: "特効" }
    }
    Repeater {
      id: students
      ThingIcon { required property var row; width: 80; height: 80; icon: row }
    }
    Icon { anchors.verticalCenter: parent.verticalCenter; name: "info"; size: Theme.sizeTitle; color: Theme.azure }
  }
}
