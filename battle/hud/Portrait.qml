import QtQuick
import Game
import "../../game_ui/kit"

// Somebody's face. The frame tells in whose side and in what state they are.
Item {
  id: portrait
  property string picture
  property string condition: "Normal"  // or "ControlEffect", "Emergency", "Dead"
  property bool isEnemy: false
  property bool engaged: false
  property real edge: Theme.frame
  readonly property bool isDead: condition === "Dead"
  readonly property color frame: ({Dead: Theme.spanishGray, Emergency: Theme.cherryRed, ControlEffect: Theme.violet})[condition]
                                 ?? (isEnemy ? Theme.tones.danger.top : Theme.azure)

  Rectangle {
    id: halo
    anchors { fill: parent; margins: -portrait.edge * 1.5 }
    radius: Theme.radiusM
    color: Theme.paper
    opacity: portrait.engaged ? 0.9 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
  Rectangle { anchors.fill: parent; radius: Theme.radiusM * 0.9; color: portrait.frame }
  Picture {
    anchors { fill: parent; margins: portrait.edge }
    key: portrait.picture
    fillMode: Picture.Crop
    center: Qt.point(0.5, 0.45)
    radius: Theme.radiusM * 0.7
    grey: portrait.isDead ? 1 : 0
    tint: portrait.isDead ? Theme.gray : Theme.paper
  }
  Rectangle {
    anchors { fill: parent; margins: portrait.edge }
    radius: Theme.radiusM * 0.7
    color: Theme.transparent
    border { width: portrait.edge; color: Theme.cherryRed }
    visible: portrait.condition === "Emergency"
    SequentialAnimation on opacity {
      running: portrait.condition === "Emergency"
      loops: Animation.Infinite
      NumberAnimation { from: 0; to: 1; duration: Theme.slow }
      NumberAnimation { from: 1; to: 0; duration: Theme.slow }
    }
  }
}
