import QtQuick
import Game
import "../kit"
import "../sorting"

// All that could be chosen for a party: the tools of the list above it, what the icons show and the decision below. It
// belongs to controllers with a `Bar`, and with operations called as here.
ShortSheet {
  id: panel
  holds: list.count ? needs : 0
  property alias rows: list.rows
  property alias delegate: list.delegate
  property alias emptyText: list.emptyText
  property string topIconText
  property bool canDecide: true
  default property alias switches: more.data
  readonly property real needs: list.y + list.needs + below.height + 2 * Theme.gapL    // with all in sight

  component Switch: Button {
    height: Theme.touchSmall
    tone: "plain"
    icon: "exchange"
    size: Theme.sizeSmall
  }

  Touch { anchors.fill: parent }
  SortFilterBar {
    id: tools
    anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
  }
  Grid {
    id: list
    objectName: "choices"
    anchors {
      top: tools.bottom
      bottom: below.top
      left: parent.left
      right: parent.right
      margins: Theme.gapL
    }
  }
  Item {
    id: below
    anchors { bottom: parent.bottom; left: parent.left; right: parent.right; margins: Theme.gapL }
    height: Theme.touch
    Row {
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapM
      Switch { objectName: "topSwitchButton"; text: panel.topIconText; onClicked: act("SwitchTopIcon") }
      Row { id: more; visible: children.length > 0; spacing: parent.spacing }
      IconButton { objectName: "infoButton"; icon: "question"; onClicked: act("OpenTips") }
    }
    Row {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      Button { objectName: "resetButton"; tone: "plain"; icon: "undo"; text: "リセット"; onClicked: act("Reset") }
      Button {
        objectName: "decisionButton"
        width: Theme.windowButton
        dimmed: !panel.canDecide
        text: "決定"
        onClicked: act("Decide")
      }
    }
  }
}
