import QtQuick
import Game
import "../kit"

// The ways that are used most, and what is said in the chat.
HeaderPart {
  id: footer
  height: Theme.footerRoom
  fromY: height / 2

  Box {
    anchors { fill: parent; topMargin: Theme.gapL; bottomMargin: -Theme.radiusXL }
    radius: Theme.radiusXL
    color: Theme.glass
    colorTo: Theme.paper
    lift: Theme.liftPanel
    shadow: Theme.shade
  }
  Touch { anchors { fill: parent; topMargin: Theme.gapL } }  // nothing behind it is touched by mistake

  Touch {
    id: chat
    objectName: "chatButton"
    anchors { left: parent.left; right: row.left; leftMargin: Theme.gapL; rightMargin: Theme.gapL; verticalCenter: row.verticalCenter }
    height: Theme.touchSmall
    onClicked: act("OpenChat")
    Box { anchors.fill: parent; radius: Theme.roundEnds; color: chat.hovered ? Theme.tones.primary.pale : Theme.desk }
    Icon {
      id: sign
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      name: "chat"
      size: Theme.sizeTitle
      color: Theme.azure
    }
    Label {
      objectName: "chatMessage"
      anchors { left: sign.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      text: vm.LatestMessage ?? ""
      size: Theme.sizeSmall
      color: Theme.inkSoft
      overflow: Label.MarqueeOnce
    }
  }
  Row {
    id: row
    anchors { right: parent.right; bottom: parent.bottom; rightMargin: Theme.gapL; bottomMargin: Theme.gapS }
    Repeater {
      model: vm.FooterButtons
      FooterButton {}
    }
  }
}
