import QtQuick
import Game
import "../kit"

// The training hall: a wide gate through which everybody goes, and one for each of four attributes.
Page {
  id: hall
  footerRoom: Theme.footerRoom
  readonly property var tones: ["warm", "danger", "primary", "wise", "accent"]  // all, aggressive, smart, shy and cute

  Row {
    id: gates
    anchors { left: parent.left; right: parent.right; top: parent.top; bottom: ranking.top; bottomMargin: Theme.gapL }
    spacing: Theme.gapL
    readonly property real share: (width - 4 * spacing) / 5.4
    Repeater {
      model: vm.Buttons
      SimulateGate {
        id: gate
        required property int index
        required property var row
        objectName: "gate"
        width: gates.share * (index === 0 ? 1.4 : 1)
        height: gates.height
        course: row
        tone: hall.tones[index] ?? "primary"
        onClicked: act("Select", index)

        transform: Translate { id: rise }
        SequentialAnimation {
          running: hall.visible
          PropertyAction { target: gate; property: "opacity"; value: 0 }
          PauseAnimation { duration: 48 * Math.max(0, gate.index) }
          ParallelAnimation {
            NumberAnimation { target: rise; property: "y"; from: 100; to: 0; duration: 720; easing.type: Easing.OutQuint }
            NumberAnimation { target: gate; property: "opacity"; to: 1; duration: Theme.slow }
          }
        }
      }
    }
  }
  Item { objectName: "guideAllHole"; x: gates.x; y: gates.y; width: gates.share * 1.4; height: gates.height }
  Item { objectName: "guideAttributeHole"; x: gates.x + gates.share * 1.4 + gates.spacing; y: gates.y; width: gates.width - x; height: gates.height }

  Button { id: ranking; objectName: "rankingButton"; anchors { right: parent.right; bottom: parent.bottom } tone: "plain"; icon: "trophy"; text: "ランキング"; onClicked: act("MoveToRanking") }
}
