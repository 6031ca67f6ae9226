import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: head.implicitHeight + reward.height + cards.height + notes.height + 3 * page.spacing
  firstTone: "warm"
  firstDimmed: vm.Model.IsShopLocked
  firstIcon: vm.Model.IsShopLocked ? "lock" : "shop"
  onPressed: button => act("Press", button)

  Column {
    id: page
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gapL
    Lead {
      id: head
      objectName: "headText"
      height: Math.min(implicitHeight, modal.page.height - cards.height - notes.height - reward.height - 3 * page.spacing)
      text: vm.Model.HeadText
    }
    Row {
      id: reward
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapM
      Repeater {
        model: vm.Model.Reward
        IconCard { objectName: "reward"; icon: row; onClicked: act("SelectReward", index) }
      }
    }
    CurrencyCards { id: cards; width: parent.width; cards: vm.Model.Cards }
    Column {
      id: notes
      width: parent.width
      Repeater {
        model: vm.Model.Notes
        Label {
          objectName: "itemText"
          width: notes.width
          align: Label.Center
          text: row
          size: Theme.sizeSmall
          color: Theme.inkSoft
        }
      }
    }
  }
}
