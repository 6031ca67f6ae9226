import QtQuick

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.needs
  onPressed: button => act("Press", button)
  List {
    id: list
    objectName: "scrollView"
    anchors.fill: parent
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
}
