import QtQuick
import Game
import "../../game_ui/kit"

// The battle waits: who stands where, and the way on. Both rows of status cards lie over it.
Item {
  id: menu
  property var legend
  signal closed()

  Touch { anchors.fill: parent; Rectangle { anchors.fill: parent; color: Theme.backdrop } }
  Row {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 112 }
    spacing: Theme.gapXXL
    FormationLegend { marks: menu.legend }
    Column {
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapXL
      Label { text: "一時停止中"; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.paper; effect: "blue" }
      Label { width: 420; wrap: true; text: "顔をタップすると、くわしいステータスが見られます"; size: Theme.sizeLarge; weight: Theme.bold; color: Theme.paper }
      Button {
        objectName: "closePauseButton"
        isWayBack: true
        width: 360
        height: Theme.touchLarge
        icon: "play"
        text: "バトルを再開"
        onClicked: menu.closed()
      }
    }
  }
}
