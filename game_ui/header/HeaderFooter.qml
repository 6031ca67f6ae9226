import QtQuick
import Game
import "../kit"

// The ways that are used most, and what is said in the chat.
Item {
  id: footer
  property bool shown: false
  anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
  height: Theme.tile + Theme.gapL
  visible: opacity > 0
  opacity: shown ? 1 : 0
  Behavior on opacity { NumberAnimation { duration: Theme.calm } }

  Touch {
    id: chat
    objectName: "chatButton"
    anchors { left: parent.left; bottom: parent.bottom; leftMargin: Theme.gapL; bottomMargin: Theme.gapL }
    width: Math.max(320, row.x - x - Theme.gapL)
    height: Theme.touchSmall
    onClicked: act("PressFooter", 256)
    Box { anchors.fill: parent; radius: Theme.roundEnds; color: Theme.glass; colorTo: Theme.glass; pressed: chat.pressed ? 1 : 0 }
    Icon { id: sign; anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } name: "chat"; size: Theme.sizeTitle; color: Theme.azure }
    Label {
      anchors { left: sign.right; right: parent.right; leftMargin: Theme.gapS; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      text: vm.LatestMessage ?? ""
      size: Theme.sizeSmall
      color: Theme.ink
      overflow: Label.Marquee
    }
  }
  Row {
    id: row
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
    spacing: Theme.gapM
    Repeater {
      model: vm.FooterButtons
      Tile {
        required property var row
        visible: row.Key !== 256
        icon: row.Icon
        text: row.Text
        badge: row.Badge
        locked: row.IsLocked
        selected: row.IsPresent
        onClicked: act("PressFooter", row.Key)
      }
    }
  }
}
