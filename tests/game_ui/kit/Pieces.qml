import QtQuick
import Game
import "../../../game_ui/kit"

Item {
  anchors.fill: parent
  Swipe { objectName: "swipe"; width: 900; height: 600; onSwiped: by => act("Turn", by) }
  SpeechBubble { objectName: "bubble" }
  Item { id: shop; objectName: "shop"; x: 1200; width: 300; height: 300; UnlockEffect { objectName: "unlock" } }
}
