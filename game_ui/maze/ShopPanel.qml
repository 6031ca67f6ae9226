import QtQuick
import Game
import "../icons"
import "../kit"

// A store below the school, which takes ore.
Item {
  id: panel
  anchors { fill: parent; topMargin: Theme.headerRoom + Theme.gapM; bottomMargin: Theme.card + Theme.gapM; leftMargin: Theme.gapXXL; rightMargin: Theme.gapXXL }
  Panel {
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    width: Math.min(parent.width * 0.62, 1160)
    height: Math.min(parent.height, 800)
    SectionTitle { id: title; x: Theme.gapXL; y: Theme.gapL; text: "地下の購買部"; note: "ザルヴィ鉱でレリックと交換できます" ; width: parent.width - 2 * x }
    List {
      id: list
      objectName: "relicScrollView"
      anchors { left: parent.left; right: parent.right; top: title.bottom; bottom: leave.top; margins: Theme.gapL }
      rows: vm.Shop
      emptyText: "今日は品切れです"
      delegate: Card {
        id: ware
        required property var row
        required property int index
        objectName: "commodity"
        width: list.width
        height: Theme.touchLarge + Theme.gapXL
        onClicked: act("Shop.Buy", index)
        ThingIcon { id: icon; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: Theme.touchLarge; height: width; icon: ware.row.Icon; opacity: ware.row.IsPurchased ? 0.4 : 1 }
        Column {
          anchors { left: icon.right; right: price.left; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapXS
          Label { width: parent.width; text: ware.row.Name; weight: Theme.heavy; color: ware.row.IsPurchased ? Theme.inkFaint : Theme.ink }
          Label { width: parent.width; text: ware.row.Detail; wrap: true; maximumLines: 2; size: Theme.sizeSmall; color: Theme.inkSoft }
        }
        Column {
          id: price
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          width: 260
          Row {
            anchors.right: parent.right
            spacing: Theme.gapS
            visible: ware.row.Discount !== "" && !ware.row.IsPurchased
            Label { anchors.verticalCenter: parent.verticalCenter; text: "<s>" + ware.row.FullPrice + "</s>"; size: Theme.sizeSmall; color: Theme.inkFaint }
            Tag { text: ware.row.Discount; tone: "accent"; strong: true }
          }
          Row {
            anchors.right: parent.right
            spacing: Theme.gapS
            visible: !ware.row.IsPurchased
            Picture { anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeHeading; height: width; key: vm.Screen.OrePicture }
            Label { text: ware.row.Price; size: Theme.sizeTitle; weight: Theme.heavy; color: ware.row.IsTooDear ? Theme.inkRed : Theme.ink }
          }
          Tag { anchors.right: parent.right; visible: ware.row.IsPurchased; text: "購入済み"; tone: "good"; strong: true }
        }
      }
    }
    Button { id: leave; objectName: "leaveButton"; anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL } icon: "forward"; text: "先へ進む"; onClicked: act("Shop.Leave") }
  }
}
