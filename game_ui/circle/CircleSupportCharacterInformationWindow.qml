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
      { Icon: "users", Title: "生徒を貸し出す", Text: "タイプごとに1人ずつ、\n3人まで登録できます。" },
      { Icon: "handshake", Title: "仲間を助ける", Text: "サークルの仲間のもとで\n生徒ががんばります。", Name: "guideRentalHole" },
      { Icon: "gift", Title: "ポイント獲得", Text: "貸すほど、仲間が多いほど、\n毎日のメダルがふえます。", Name: "guideGachaHole" }
    ]
  }
}
