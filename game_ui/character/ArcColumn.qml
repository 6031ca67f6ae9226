import QtQuick
import Game
import "../icons"
import "../kit"

// Icons on an arc around the student who stands beside them. Whenever somebody new is shown they slide in from above,
// the lowest first.
//   ArcColumn { icons: vm.Skill.Icons; itemName: "skill"; onPicked: index => act("Skill.SelectIcon", index) }
Item {
  id: arc
  property var icons
  property string itemName
  property real side: Theme.card
  property real most: 1.4 * side    // from one to the next
  signal picked(int index)

  readonly property int count: icons.length
  readonly property real step: Math.min(most, height / Math.max(1, count))
  readonly property real icon: Math.min(side, step - Theme.gapM)
  readonly property real bow: 1312
  function bend(y) { return 2 * (bow - Math.sqrt(bow * bow - y * y)) }
  width: side + bend(step * (count - 1) / 2)

  readonly property string shown: vm.Figure.Key
  onShownChanged: entering.restart()
  property real seconds: 0
  NumberAnimation on seconds { id: entering; from: 0; to: 1; duration: 1000 }

  Repeater {
    model: arc.icons
    IconCard {
      required property var row
      required property int index
      readonly property real arrived: Math.max(0, Math.min(1, (arc.seconds - 0.03 * (arc.count - index)) / 0.2))
      readonly property real place: arc.step * (index - (arc.count - 1) / 2 - Math.pow(1 - arrived, 5))
      objectName: arc.itemName
      width: arc.icon
      height: width
      x: arc.width - width - arc.bend(place)
      y: (arc.height - height) / 2 + place
      opacity: arrived
      icon: row
      onClicked: arc.picked(index)
    }
  }
}
