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
    objectName: "groups"
    anchors.fill: parent
    rows: vm.Cells
    delegate: BannerCard {
      required property var row
      required property int index
      x: (ListView.view.width - width) / 2
      width: 660
      picture: row.Banner
      text: row.Name
      remaining: row.RemainingDate
      onClicked: act("Choose", index)
    }
  }
}
