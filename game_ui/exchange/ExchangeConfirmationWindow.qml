import QtQuick
import Game
import "../icons"
import "../kit"

// How many? Below stands what remains of the currency.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: offer.height
  okDimmed: !vm.Model.CanExchange && !vm.Model.GemNote
  onPressed: button => act("Press", button)

  Column {
    id: offer
    anchors.centerIn: parent
    width: parent.width * 0.86
    spacing: Theme.gapXL

    Row {
      width: parent.width
      spacing: Theme.gapXL
      ThingIcon { id: thing; icon: vm.Model.Icon }
      Column {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width - thing.width - Theme.gapXL
        spacing: Theme.gapS
        Row {
          spacing: Theme.gapM
          Tag { visible: text !== ""; strong: true; tone: "warm"; text: vm.Model.DiscountText }
          Tag { visible: text !== ""; strong: true; tone: "accent"; text: vm.Model.ClosingText }
          Tag { objectName: "exchangeCountText"; visible: text !== ""; text: vm.Model.CountText }
        }
        Label { objectName: "swapItemNameText"; width: parent.width; text: vm.Model.Name; size: Theme.sizeTitle; weight: Theme.heavy }
        Label { objectName: "infoText"; width: parent.width; text: vm.Model.InfoText; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
    Stepper {
      objectName: "countOperator"
      anchors.horizontalCenter: parent.horizontalCenter
      value: vm.Model.Count
      to: vm.Model.MaxCount
      onPicked: count => act("Choose", count)
      onRefused: by => act("RefuseCount", by)
    }
    Column {
      width: parent.width
      Repeater {
        model: vm.Model.Cards
        CurrencyCard {
          required property var modelData
          objectName: "card"
          width: parent.width
          card: modelData
        }
      }
    }
    Column {
      width: parent.width
      spacing: Theme.gapS
      Label {
        objectName: "insufficientText"
        visible: text !== ""
        width: parent.width
        align: Label.Center
        text: vm.Model.InsufficientText
        weight: Theme.bold
        color: Theme.inkRed
      }
      Label {
        objectName: "creditInfoText"
        visible: text !== ""
        width: parent.width
        align: Label.Center
        text: vm.Model.GemNote
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
    }
  }
}
