import QtQuick
import Game
import "../../game_ui/kit"

// Who stands where: both sides with their front rows towards each other.
Panel {
  id: legend
  property var marks
  width: 420
  height: 380
  radius: Theme.radiusL

  component Line: Row {
    property bool isEnemy
    property bool isBack
    property string name
    spacing: Theme.gapM
    Label { width: 76; height: 62; text: name; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    Repeater {
      model: 3
      Box {
        id: mark
        required property int index
        width: 62
        height: 62
        radius: Theme.radiusM
        color: isEnemy ? Theme.tones.danger.pale : Theme.tones.primary.pale
        Repeater {
          model: legend.marks
          Box {
            required property var row
            anchors.fill: parent
            visible: row.IsEnemy === isEnemy && row.IsBack === isBack && row.Position === mark.index + 1
            radius: Theme.radiusM
            color: isEnemy ? Theme.tones.danger.top : Theme.tones.primary.top
            colorTo: isEnemy ? Theme.tones.danger.bottom : Theme.tones.primary.bottom
            shine: 0.4
          }
        }
        Label { anchors.centerIn: parent; text: mark.index + 1; size: Theme.sizeText; weight: Theme.heavy; color: Theme.paper; outline: isEnemy ? Theme.tones.danger.bottom : Theme.tones.primary.bottom; outlineWidth: 0.12 }
      }
    }
  }
  Column {
    anchors.centerIn: parent
    spacing: Theme.gapM
    Line { isEnemy: true; isBack: true; name: "後衛" }
    Line { isEnemy: true; isBack: false; name: "前衛" }
    Rectangle { width: parent.width; height: Theme.lineWidth; color: Theme.line }
    Line { isEnemy: false; isBack: false; name: "前衛" }
    Line { isEnemy: false; isBack: true; name: "後衛" }
  }
}
