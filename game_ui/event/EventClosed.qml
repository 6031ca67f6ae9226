import QtQuick
import Game
import "../kit"

// In place of an event's quests, once they have ended.
Panel {
  objectName: "questCloseContainer"
  Column {
    anchors.centerIn: parent
    width: parent.width - 2 * Theme.gapXXL
    spacing: Theme.gapL
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "gift"; size: Theme.sizeDisplay; color: Theme.tones.warm.bottom }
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
