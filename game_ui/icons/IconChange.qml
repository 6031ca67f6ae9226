import QtQuick
import Game
import "../kit"

// What becomes of somebody or something: `IconChange { before: vm.Model.Before; after: vm.Model.After }`.
Row {
  property alias before: now.icon
  property alias after: next.icon
  spacing: Theme.gapXL
  ThingIcon { id: now }
  Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeHeading; color: Theme.tropicalOrange }
  ThingIcon { id: next }
}
