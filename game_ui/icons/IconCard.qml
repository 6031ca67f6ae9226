import QtQuick
import Game
import "../kit"

// An icon to touch, alone or in a grid: `IconCard { icon: row.Icon; onClicked: act("Choose", index) }`.
Card {
  property alias icon: thing.icon
  implicitWidth: thing.implicitWidth
  implicitHeight: thing.implicitHeight
  paper.visible: false
  ThingIcon { id: thing; anchors.fill: parent }
}
