import QtQuick
import Game

// The strip above a page: the way back, where the player is, and on the right what belongs there.
Item {
  id: bar
  property string title
  property bool dark: false
  property bool canBack: true
  property bool canHelp: false
  property bool canGuide: false
  property bool listensToBack: true
  default property alias content: right.data
  signal back()
  signal help()
  signal guide()

  anchors { left: parent.left; right: parent.right; top: parent.top }
  height: Theme.headerRoom

  Box {
    x: -Theme.radiusXL
    anchors.verticalCenter: parent.verticalCenter
    width: row.x + row.width + 2 * Theme.gapXL
    height: Theme.touch
    radius: Theme.roundEnds
    color: bar.dark ? Theme.phone : Theme.paper
    colorTo: bar.dark ? Theme.phoneTo : Theme.paperTo
    lift: Theme.liftLow
    shadow: Theme.shade
    Row {
      id: row
      x: Theme.radiusXL + Theme.gapL
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapM
      IconButton {
        objectName: "BackButton"
        isWayBack: bar.listensToBack
        leaves: true
        visible: bar.canBack
        icon: "back"
        tone: "primary"
        onClicked: bar.back()
      }
      Label {
        objectName: "title"
        anchors.verticalCenter: parent.verticalCenter
        text: bar.title
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: bar.dark ? Theme.inkOnColor : Theme.ink
      }
      IconButton { objectName: "HelpButton"; visible: bar.canHelp; icon: "question"; onClicked: bar.help() }
      IconButton { objectName: "GuideButton"; visible: bar.canGuide; icon: "lightbulb"; tone: "warm"; onClicked: bar.guide() }
    }
  }
  Row {
    id: right
    anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapM
  }
}
