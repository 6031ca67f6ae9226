import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  onPressed: button => act("Press", button)

  component Plan: Card {
    id: plan
    property string sign
    property string name
    property string note
    property string tone
    width: (parent.width - 2 * parent.spacing) / 3
    height: parent.height
    longPress: 0
    sound: "ok"
    Column {
      anchors.centerIn: parent
      width: parent.width - 2 * Theme.gapM
      spacing: Theme.gapM
      Coin { anchors.horizontalCenter: parent.horizontalCenter; tone: plan.tone; icon: plan.sign }
      Label { width: parent.width; align: Label.Center; text: plan.name; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
      Label { width: parent.width; align: Label.Center; wrap: true; text: plan.note; size: Theme.sizeNote; color: Theme.inkSoft }
    }
  }

  Lead { id: question; text: "どんな部隊を編成しますか？" }
  Row {
    anchors { top: question.bottom; topMargin: Theme.gapL; bottom: parent.bottom; left: parent.left; right: parent.right }
    spacing: Theme.gapL
    Plan { objectName: "attack"; tone: "danger"; sign: "sword"; name: "攻撃重視"; note: "アタッカーを多めに"; onClicked: act("Choose", "Attack") }
    Plan { objectName: "defense"; tone: "primary"; sign: "shield"; name: "防御重視"; note: "みんなを守れる生徒を多めに"; onClicked: act("Choose", "Defense") }
    Plan { objectName: "guideBalanceHole"; tone: "good"; sign: "users"; name: "バランス"; note: "どの役割もかたよりなく"; onClicked: act("Choose", "Balance") }
  }
}
