import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  onPressed: button => act("Press", button)
  List {
    objectName: "groups"
    anchors.fill: parent
    rows: vm.Cells
    delegate: BannerCard {
      required property var row
      required property int index
      width: ListView.view.width
      picture: row.Banner
      text: row.Name
      remaining: row.RemainingDate
      onClicked: act("Choose", index)
    }
  }
}
