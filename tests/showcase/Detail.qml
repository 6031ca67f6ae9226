import QtQuick
import Game
import "../../game_ui/kit"

Item {
  anchors.fill: parent
  Sky {}
  TitleBar { title: "キャラクター詳細"; onBack: showcase.opened = "" }
  DetailPage {
    tabs: ["育成", "スキル", "プロフィール"]
    onPicked: index => current = index
    figure: Picture {
      anchors.centerIn: parent
      height: parent.height
      width: height
      key: vm.Figure
      fillMode: Picture.Fit
    }
    Column {
      anchors.fill: parent
      spacing: Theme.gapS
      SectionTitle { width: parent.width; text: "天野 ひかり"; Tag { text: "SSR"; tone: "warm"; strong: true } }
      ProgressBar { width: parent.width; amount: 0.6; text: "Lv. 42" }
      InfoRow { width: parent.width; icon: "heart"; text: "体力"; value: "12,480" }
      InfoRow { width: parent.width; icon: "sword"; text: "攻撃力"; value: "3,215" }
      InfoRow { width: parent.width; icon: "shield"; text: "防御力"; value: "1,024" }
      Item { width: 1; height: Theme.gapL }
      Button { anchors.horizontalCenter: parent.horizontalCenter; width: 420; text: "レベルアップ"; icon: "up" }
    }
  }
}
