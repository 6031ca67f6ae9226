import QtQuick
import Game
import "../kit"

Page {
  Panel {
    anchors.centerIn: parent
    width: 760
    height: 320
    Column {
      anchors.centerIn: parent
      spacing: Theme.gapL
      Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "hammer"; size: Theme.sizeDisplay; color: Theme.azure }
      Label { text: "ただいま準備中です"; size: Theme.sizeTitle; weight: Theme.heavy }
    }
  }
}
