import QtQuick
import Game
import "../../game_ui/kit"

// Who acts now, large and on top, and who follows. The portraits glide up, so that the eye can follow one of them.
Item {
  id: strip
  property var icons
  readonly property real first: 92
  readonly property real next: first * 0.7
  readonly property int count: { let shown = 0; for (let i = 0; i < seen.count; ++i) shown += seen.itemAt(i)?.isIn ?? false; return shown }
  width: first
  height: first + 12 + Math.max(0, count - 1) * (next + 2)

  Repeater {
    id: seen
    model: strip.icons
    Item {
      id: slot
      objectName: isNow ? "acting" : ""
      required property var row
      readonly property bool isNow: row.Place === 0
      readonly property bool isIn: row.Place >= 0
      width: strip.first
      height: strip.first
      z: 20 - row.Place
      transformOrigin: Item.TopLeft
      scale: isNow ? 1 : 0.7
      y: isNow ? 0 : isIn ? strip.first + 12 + (row.Place - 1) * (strip.next + 2) : strip.first
      x: isIn ? 0 : -2 * strip.first
      opacity: isIn ? 1 : 0
      visible: opacity > 0
      Behavior on y { enabled: slot.opacity > 0; NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
      Behavior on x { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
      Behavior on scale { NumberAnimation { duration: Theme.calm; easing.type: Theme.spring } }
      Behavior on opacity { NumberAnimation { duration: Theme.brisk } }

      Box {
        anchors { fill: parent; margins: -5 }
        radius: Theme.radiusM
        color: Theme.paper
        lift: slot.isNow ? Theme.liftCard : Theme.liftLow
        shadow: Theme.shade
      }
      Portrait {
        anchors.fill: parent
        picture: slot.row.Picture
        condition: slot.row.Frame
        isEnemy: slot.row.IsEnemy
        edge: 5
      }
      Box {
        x: slot.isNow ? parent.width - 20 : parent.width - 22
        y: slot.isNow ? parent.height / 2 - height / 2 : -6
        width: slot.isNow ? 74 : 40
        height: slot.isNow ? 38 : 40
        radius: Theme.roundEnds
        color: slot.row.IsEnemy ? Theme.tones.danger.bottom : Theme.tones.primary.bottom
        colorTo: slot.row.IsEnemy ? Theme.tones.danger.bottom : Theme.tones.primary.bottom
        border: 3
        borderColor: Theme.paper
        Label {
          anchors.centerIn: parent
          text: slot.isNow ? "NOW" : slot.row.Place
          size: slot.isNow ? Theme.sizeSmall : Theme.sizeText
          weight: Theme.heavy
          color: Theme.paper
        }
      }
    }
  }
}
