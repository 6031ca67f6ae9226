import QtQuick
import Game
import "../kit"

// An icon to touch, alone or in a grid: `IconCard { icon: row.Icon; onClicked: act("Choose", index) }`.
Card {
  property alias icon: thing.icon
  implicitWidth: thing.implicitWidth
  implicitHeight: thing.implicitHeight
  paper.visible: false
  corner: thing.face.IsRound ? width / 2 : (thing.face.Radius ?? 0) * width / thing.sides[0]
  ThingIcon { id: thing; anchors.fill: parent }
}
