import QtQuick
import Game
import "../kit"

Item {
  anchors.fill: parent
  ColumnPanel {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.touchLarge }
    width: Math.min(parent.width - 2 * Theme.gapXXL, 1400)
    margin: Theme.gapXL
    lift: Theme.liftPanel
    Label { text: "ゲームデータをダウンロードしています"; weight: Theme.bold; color: Theme.inkSoft }
    Label { objectName: "progressText"; text: vm.Text; weight: Theme.heavy; color: Theme.ink }
    ProgressBar { width: parent.width; height: Theme.sizeText; amount: vm.Share }
  }
}
