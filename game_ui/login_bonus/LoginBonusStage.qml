import QtQuick
import Game
import "../kit"

// A scene for the rewards of a special time, with its own picture behind them.
FreeWindow {
  id: stage
  property string picture
  property string remaining
  property real okAt: 0.5    // where it covers nobody, as a part of the width
  default property alias content: inside.data
  sheet: board
  onMissed: act("Leave")

  Panel {
    id: board
    anchors.centerIn: parent
    width: 1660
    height: 950
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    Touch { anchors.fill: parent }
    Poster { anchors.fill: parent; key: stage.picture; radius: Theme.radiusXL }
    Item { id: inside; anchors { fill: parent; margins: Theme.gapXL; bottomMargin: Theme.touch + Theme.gapXL } }
    Tag {
      anchors { left: parent.left; leftMargin: Theme.gapXL; bottom: parent.bottom; bottomMargin: Theme.gapXL }
      visible: stage.remaining !== ""
      strong: true
      tone: "warm"
      text: stage.remaining
    }
    Button {
      objectName: "OkButton"
      anchors { horizontalCenter: parent.left; horizontalCenterOffset: parent.width * stage.okAt; bottom: parent.bottom; bottomMargin: Theme.gapL }
      text: "OK"
      isWayBack: true
      onClicked: act("Leave")
    }
  }
}
