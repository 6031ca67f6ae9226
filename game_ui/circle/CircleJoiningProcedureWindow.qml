import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  onPressed: button => act("Press", button)
  Steps {
    width: parent.width
    rows: [
      { Icon: "search", Title: "さがす", Text: "「おすすめ」や「勧誘」で\n気になるサークルを見つけます。" },
      { Icon: "handshake", Title: "参加・申請", Text: "自由参加ならすぐに、\n認証制ならリーダーの承認後に。" },
      { Icon: "party", Title: "仲間入り！", Text: "ミッションや制圧戦を\nいっしょに楽しみましょう。" }
    ]
  }
}
