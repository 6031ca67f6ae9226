import QtQuick
import Game
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: column.y + column.height
  onPressed: button => act("Press", button)

  Row {
    id: total
    anchors.horizontalCenter: parent.horizontalCenter
    spacing: Theme.gapL
    Picture { key: "TEII/gem"; width: Theme.touchLarge; height: width }
    Label {
      objectName: "totalAmountText"
      height: Theme.touchLarge
      text: vm.Model.TotalAmount
      size: Theme.sizeDisplay
      weight: Theme.heavy
    }
  }
  Column {
    id: amounts
    anchors { top: total.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right }
    InfoRow { width: parent.width; text: "有償ジェム"; value: vm.Model.PaidAmount }
    InfoRow { width: parent.width; text: "無償ジェム"; value: vm.Model.FreeAmount }
  }
  Button {
    id: expiry
    objectName: "paidExpiredDateButton"
    anchors { top: amounts.bottom; topMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
    text: "有償ジェムの利用期限"
    icon: "calendar"
    tone: "plain"
    dimmed: !vm.Model.EnablePaidGemExpirationDate
    onClicked: act("OpenExpiredDateWindow")
  }
  Column {
    id: column
    anchors { top: expiry.bottom; topMargin: Theme.gapXL; left: parent.left; right: parent.right }
    spacing: Theme.gapS
    Repeater {
      model: vm.Model.Policies
      Row {
        spacing: Theme.gapS
        Label { id: dot; text: "・"; size: Theme.sizeSmall; color: Theme.inkSoft }
        Label { width: modal.page.width - dot.width; wrap: true; text: row; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
  }
}
