import QtQuick
import Game
import "../kit"

Item {
  anchors.fill: parent
  Panel {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.touchLarge }
    width: Math.min(parent.width - 2 * Theme.gapXXL, 1400)
    height: inside.height + 2 * Theme.gapXL
    lift: Theme.liftPanel
    Column {
      id: inside
      anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter; margins: Theme.gapXL }
      spacing: Theme.gapM
      Label { text: "ゲームデータをダウンロードしています"; weight: Theme.bold; color: Theme.inkSoft }
      Label { objectName: "progressText"; text: vm.Text; weight: Theme.heavy; color: Theme.ink }
      ProgressBar { width: parent.width; height: Theme.sizeText; amount: vm.Share }
    }
  }
}
