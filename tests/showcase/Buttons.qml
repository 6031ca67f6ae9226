import QtQuick
import Game
import "../../game_ui/kit"

Column {
  spacing: Theme.gapM
  SectionTitle { width: parent.width; text: "ボタン"; note: "一画面に主役はひとつ" }
  Row {
    spacing: Theme.gapL
    Button { text: "出発する" }
    Button { text: "受け取る"; icon: "gift"; tone: "accent" }
    Button { text: "完了"; icon: "check"; tone: "good" }
    Button { text: "購入"; icon: "cart"; tone: "warm" }
    Button { text: "削除"; icon: "trash"; tone: "danger" }
  }
  Row {
    spacing: Theme.gapL
    Button { text: "キャンセル"; tone: "plain" }
    Button { text: "絞り込み"; icon: "filter"; tone: "plain"; size: Theme.sizeSmall; height: Theme.touchSmall }
    Button { text: "押せない"; interactable: false }
    Button { text: "通信中"; busy: true }
    Button { text: "お知らせ"; tone: "plain"; badge: "3" }
    Button { text: "あとで"; tone: "quiet" }
  }
  Row {
    spacing: Theme.gapL
    Button { width: 420; text: "長い名前は文字が小さくなります"; badge: "!" }
    Button { height: Theme.touchLarge; width: 420; text: "クエストに挑戦"; icon: "sword"; size: Theme.sizeLarge }
  }
  Row {
    spacing: Theme.gapL
    Repeater {
      model: ["back", "close", "question", "settings", "bell", "mail", "menu", "search"]
      IconButton { icon: modelData; badge: modelData === "bell" ? "!" : "" }
    }
    IconButton { icon: "plus"; tone: "primary" }
    IconButton { icon: "heart"; tone: "accent" }
    IconButton { icon: "lock"; interactable: false }
  }
  SectionTitle { width: parent.width; text: "見出しと切り替え" }
  Tabs {
    id: tabs
    width: 900
    rows: [{ Text: "デイリー", Badge: "2" }, "ウィークリー", "イベント", { Text: "チャレンジ" }]
    onPicked: index => current = index
  }
  Row {
    spacing: Theme.gapM
    Tag { text: "新着" }
    Tag { text: "期間限定"; tone: "accent" }
    Tag { text: "達成"; tone: "good"; strong: true }
    Tag { text: "残り3日"; tone: "warm" }
    Tag { text: "ロック中"; tone: "plain" }
    Tag { text: "SSR"; tone: "warm"; strong: true }
    Coin { width: Theme.sizeHeading; icon: "gift"; tone: "warm" }
  }
  Row {
    spacing: Theme.gapL
    Tile { text: "ガチャ"; icon: "cards"; tone: "accent"; badge: "!" }
    Tile { text: "クエスト"; icon: "sword" }
    Tile { text: "ショップ"; icon: "shop"; tone: "warm"; selected: true }
    Tile { text: "サークル"; icon: "users"; tone: "good" }
    Tile { text: "メイズ"; icon: "compass"; locked: true }
  }
}
