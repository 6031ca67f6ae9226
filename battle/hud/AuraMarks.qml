import QtQuick
import Game
import "../../game_ui/kit"

// How many effects help and hinder somebody, and whether one of them is an abnormal state.
Row {
  id: marks
  property int buffs
  property int debuffs
  property bool abnormal: false
  property real size: Theme.sizeNote
  spacing: Theme.lineWidth

  component Mark: Box {
    property string sign
    property int count: 0
    property color tone
    width: symbol.width + (number.visible ? number.width + 2 : 0) + marks.size * 0.4
    height: marks.size * 1.3
    radius: Theme.roundEnds
    color: tone
    Icon { id: symbol; x: marks.size * 0.2; anchors.verticalCenter: parent.verticalCenter; name: sign; size: marks.size * 0.8; color: Theme.paper }
    Label {
      id: number
      anchors { left: symbol.right; leftMargin: Theme.lineWidth; verticalCenter: parent.verticalCenter }
      visible: parent.count > 0
      text: parent.count
      size: marks.size
      weight: Theme.heavy
      color: Theme.paper
    }
  }
  Mark { visible: marks.buffs > 0; sign: "rise"; count: marks.buffs; tone: Theme.inkOrange }
  Mark { visible: marks.debuffs > 0; sign: "fall"; count: marks.debuffs; tone: Theme.inkGreen }
  Mark { visible: marks.abnormal; sign: "warning"; tone: Theme.violet }
}
