import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.needs
  onPressed: button => act("Press", button)

  List {
    id: list
    objectName: "scrollView"
    anchors.fill: parent
    spacing: Theme.gapS
    rows: vm.Cards
    emptyText: "有償ジェムを所持していません"
    delegate: InfoRow {
      objectName: "expiry"
      required property var row
      width: list.width
      icon: "calendar"
      text: row.ExpiredDateText
      value: row.Amount
    }
  }
}
