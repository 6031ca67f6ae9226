import QtQuick
import Game
import "../kit"

// In place of an event's quests, once they have ended: a note on its scenery.
Item {
  objectName: "questCloseContainer"
  ColumnPanel {
    anchors.centerIn: parent
    width: Math.min(parent.width, 1060)
    margin: Theme.gapXXL
    radius: Theme.radiusM
    lift: Theme.liftWindow
    rotation: 1
    spacing: Theme.gapL
    Coin { anchors.horizontalCenter: parent.horizontalCenter; tone: "warm"; icon: "gift" }
    Label {
      width: parent.width
      align: Label.Center
      text: "イベントクエストは終了しました"
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: Theme.ink
    }
    Label {
      width: parent.width
      align: Label.Center
      wrap: true
      text: "ミッション報酬の受け取りとアイテムの交換は、期間内にお済ませください"
      color: Theme.inkSoft
    }
  }
}
