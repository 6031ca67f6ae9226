import QtQuick
import Game
import "../kit"

ListWindow {
  spacing: Theme.gapS
  rows: vm.Cards
  emptyText: "有償ジェムを所持していません"
  delegate: InfoRow {
    objectName: "expiry"
    required property var row
    width: ListView.view.width
    icon: "calendar"
    text: row.ExpiredDateText
    value: row.Amount
  }
}
