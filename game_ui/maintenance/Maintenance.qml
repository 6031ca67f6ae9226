import QtQuick
import Game
import "../kit"

Item {
  anchors.fill: parent

  Panel {
    anchors.centerIn: parent
    width: 1100
    height: words.height + 2 * Theme.touch
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    Column {
      id: words
      anchors.centerIn: parent
      width: parent.width - 2 * Theme.touch
      spacing: Theme.gapL
      Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        name: "wrench"
        size: 2 * Theme.sizeDisplay
        color: Theme.azure
      }
      Label {
        width: parent.width
        align: Label.Center
        text: "メンテナンス中です"
        size: Theme.sizeHeading
        weight: Theme.heavy
      }
      Label {
        width: parent.width
        align: Label.Center
        wrap: true
        text: "ご不便をおかけしております。\n最新のお知らせは公式アカウントでご確認ください。"
        color: Theme.inkSoft
        lineHeight: 1.6
      }
      Button {
        objectName: "xButton"
        anchors.horizontalCenter: parent.horizontalCenter
        icon: "share"
        text: "公式アカウントを見る"
        onClicked: act("OpenTwitter")
      }
    }
  }
}
