import QtQuick
import Game
import "../kit"

// The player's circle, or the hall where those without one look for it.
Page {
  footerRoom: Theme.footerRoom

  CircleRecruiting {
    objectName: "recruiting"
    anchors.fill: parent
    visible: vm.Face === "Recruiting"
    hall: vm.Recruiting
  }
  OwnCircle {
    objectName: "own"
    anchors.fill: parent
    visible: vm.Face === "Own"
    own: vm.Own
  }
  Panel {
    visible: vm.Face === "Failed"
    anchors.centerIn: parent
    width: Theme.bannerWidth
    height: 3 * Theme.touchLarge
    Column {
      anchors.centerIn: parent
      width: parent.width - 2 * Theme.gapXL
      spacing: Theme.gapXL
      Lead { text: "サークル情報の取得に失敗しました" }
      Button {
        objectName: "retryButton"
        anchors.horizontalCenter: parent.horizontalCenter
        icon: "refresh"
        text: "もう一度"
        onClicked: act("LookAgain")
      }
    }
  }
}
