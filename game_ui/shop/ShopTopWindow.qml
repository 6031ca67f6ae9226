import QtQuick
import Game
import "../kit"

// The shop's door: what it recommends today, and the ways in.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: doors.height
  onPressed: button => act("Press", button)

  Column {
    id: doors
    anchors.centerIn: parent
    spacing: Theme.gapXL
    Column {
      id: pickups
      visible: vm.Pickups.length > 0
      spacing: Theme.gapM
      SectionTitle { text: "本日のおすすめ" }
      Row {
        spacing: Theme.gapXL
        Repeater {
          model: vm.Pickups
          ShopCell {
            required property var modelData
            required property int index
            objectName: "pickup"
            product: modelData
            onClicked: act("SelectCell", index)
          }
        }
      }
    }
    Row {
      objectName: "guideShopHole"
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapXL
      component Way: Tile {
        property string page
        width: 300
        height: 200
        onClicked: act("SelectMoveType", page)
      }
      Way { objectName: "limited"; page: "Limited"; icon: "timer"; tone: "warm"; text: "期間限定ショップ"; badge: vm.HasLimitedShopBadge ? "•" : "" }
      Way { objectName: "gems"; page: "Gem"; icon: "gem"; text: "ジェムショップ" }
      Way { objectName: "exchange"; page: "Exchange"; icon: "exchange"; tone: "good"; text: "交換所" }
    }
  }
}
