import QtQuick
import Game
import "../../game_ui/kit"
import "../../game_ui/trophy"

Row {
  spacing: Theme.gapXXL
  Column {
    width: 720
    spacing: Theme.gapL
    SectionTitle { width: parent.width; text: "知らせ" }
    Toast { text: "<sprite name=wing_blue_left> 編成を保存しました <sprite name=wing_blue_right>" }
    Toast { text: "<sprite name=wing_pink_left> ジェムが足りません <sprite name=wing_pink_right>"; warns: true }
    Banner { width: parent.width; title: "ミッション達成"; body: "キャラクターのレベルを合計10回上げる" }
    Row {
      spacing: Theme.gapL
      Bubble { text: "おはよう！今日はどこへ行く？" }
      Bubble { text: "ここを押してね"; tail: Bubble.Up }
      Loading {}
    }
    SectionTitle { width: parent.width; text: "人" }
    Row {
      spacing: Theme.gapL
      Avatar { picture: vm.Face; online: true }
      Avatar { badge: "1" }
      Column {
        spacing: Theme.gapS
        Trophy { width: 400; trophy: vm.Trophy }
        Trophy { width: 400; trophy: ({EmptyType: Trophy.Plus}) }
      }
    }
  }
  Column {
    width: 560
    spacing: Theme.gapS
    SectionTitle { width: parent.width; text: "数値" }
    InfoRow { width: parent.width; icon: "heart"; text: "体力"; value: "12,480" }
    InfoRow { width: parent.width; icon: "sword"; text: "攻撃力"; value: "3,215" }
    InfoRow {
      width: parent.width
      icon: "shield"
      text: "とても長い名前の能力値でも数字は隠れません"
      value: "+1,024"
      valueColor: Theme.tones.good.deep
    }
    Item { width: 1; height: Theme.gapL }
    SectionTitle { width: parent.width; text: "文章" }
    Label {
      width: parent.width
      wrap: true
      color: Theme.ink
      text: "夕方の校舎に、<b>吹奏楽部</b>の音が響いている。<color=#fa3c8c>あと三日</color>で文化祭。<br>みんなで準備を進めよう。"
    }
  }
}
