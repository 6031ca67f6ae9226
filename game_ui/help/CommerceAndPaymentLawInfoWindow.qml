import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "特定商取引法・資金決済法に基づく表記"
  size: ModalWindow.Medium
  cancelText: "閉じる"
  onCancel: act("Leave")

  component Entry: Column {
    property string title
    property string text
    width: parent.width
    spacing: Theme.gapXS
    Label { text: parent.title; weight: Theme.bold; color: Theme.inkBlue }
    Label { width: parent.width; wrap: true; text: parent.text; size: Theme.sizeSmall; color: Theme.ink }
  }
  Scroll {
    anchors.fill: parent
    Column {
      width: parent.width
      spacing: Theme.gapL
      Entry { title: "販売価格"; text: "購入画面に表示される価格（消費税込み）です。" }
      Entry { title: "お支払いの方法と時期"; text: "ご利用のストアが定める方法で、購入手続きの完了時にお支払いいただきます。" }
      Entry { title: "商品のお渡し時期"; text: "決済の完了後、すぐにゲーム内でお渡しします。" }
      Entry { title: "返品・キャンセル"; text: "デジタルコンテンツの性質上、購入後の返品やキャンセルはできません。" }
      Entry { title: "有償ジェムの利用期限"; text: "購入日の翌朝04:59から150日です。サービスの終了時には、法令に従って払い戻しを行います。" }
      Entry { title: "動作環境"; text: "Debian 12のデスクトップで動作します。" }
      Entry { title: "お問い合わせ"; text: "メニューの「お問い合わせ」からご連絡ください。" }
    }
  }
}
