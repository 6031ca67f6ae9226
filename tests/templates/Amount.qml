import QtQuick
import Game
import "../../game_ui/kit"

Item {
  anchors.fill: parent
  Button { isWayBack: true; onClicked: act("Left") }
  Stepper { anchors.centerIn: parent; value: 12; hasReset: false }
}
