import QtQuick

ListWindow {
  rows: vm.Choices
  delegate: Button {
    objectName: "choice"
    required property var row
    width: ListView.view.width
    tone: "plain"
    text: row.Text
    onClicked: act("Choose", row.Key)
  }
}
