import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// One way in the footer. The one to the present screen stands out of the row.
Touch {
  id: button
  required property var row
  readonly property bool isClosed: row.IsLocked || row.IsUnlocking
  readonly property bool isLit: row.IsPresent || hovered
  objectName: "footer" + row.Name
  width: 146
  height: 96
  leaves: !row.IsPresent
  sound: "globalfooter"
  hoverSound: "globalfooter"
  onClicked: act("PressFooter", row.Key)

  Coin {
    id: coin
    anchors.horizontalCenter: parent.horizontalCenter
    y: button.row.IsPresent ? -Theme.gapL : 0
    width: 64
    border: Theme.frame
    borderColor: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.tones.primary.glow
    opacity: button.row.IsPresent ? 1 : 0
    Behavior on y { NumberAnimation { duration: Theme.calm; easing.type: Theme.spring } }
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
  Icon {
    anchors.centerIn: coin
    name: button.row.IsLocked ? "lock" : button.row.Icon
    size: button.row.IsPresent ? Theme.sizeTitle : Theme.sizeHeading
    color: button.isClosed ? Theme.inkFaint : button.row.IsPresent ? Theme.inkOnColor : Theme.azure
    scale: button.pressed ? 0.9 : button.hovered ? 1.15 : 1
    Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
  }
  Label {
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: Theme.gapXS; rightMargin: Theme.gapXS }
    align: Label.Center
    text: button.row.Text
    size: Theme.sizeSmall
    weight: Theme.bold
    color: button.isClosed ? Theme.inkFaint : button.isLit ? Theme.tones.primary.deep : Theme.ink
  }
  Badge { anchors { left: coin.right; top: coin.top; leftMargin: -Theme.gapS; topMargin: Theme.gapS } text: button.row.IsDue ? "!" : button.row.HasBadge ? "•" : "" }
  Badge {    // what is new there has a word, on the footer's edge and above the sign
    anchors { horizontalCenter: parent.horizontalCenter; bottom: coin.top; bottomMargin: -Theme.gapS }
    text: button.row.Note
  }
  GuideArrow {
    objectName: "guide" + button.row.Name + "Arrow"
    visible: false
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top }
  }
  Loader {
    anchors { fill: coin; margins: -Theme.gapM }
    active: button.row.IsUnlocking
    sourceComponent: UnlockEffect { Component.onCompleted: play() }
  }
}
