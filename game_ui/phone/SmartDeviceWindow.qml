import QtQuick
import Game
import "../kit"

// The phone's own screen: the time, its apps, and what is going on.
PhonePage {
  id: phone
  bare: true
  isHome: true
  wallpaper: Theme.skyTop
  wallpaperTo: Theme.skyBottom
  ink: Theme.ink
  onClosed: act("CloseWindow")

  Item {
    id: today
    width: parent.width
    height: Theme.sizeDisplay * 1.8
    Column {
      anchors.horizontalCenter: parent.horizontalCenter
      Label { anchors.horizontalCenter: parent.horizontalCenter; text: vm.Clock; size: Theme.sizeDisplay; weight: Theme.bold; lineHeight: 1.1 }
      Label { anchors.horizontalCenter: parent.horizontalCenter; text: vm.Day; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
    IconButton { objectName: "helpButton"; y: Theme.gapS; icon: "question"; onClicked: act("OpenHelp") }
    IconButton { objectName: "CloseButton"; isWayBack: true; y: Theme.gapS; anchors.right: parent.right; icon: "close"; onClicked: act("CloseWindow") }
  }
  Flow {
    id: apps
    anchors { top: today.bottom; topMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
    width: parent.width
    objectName: "menuButtons"
    Repeater { model: vm.Buttons; PhoneApp { width: apps.width / 3; onClicked: act("MoveTo", index) } }
  }
  List {
    objectName: "banners"
    anchors { top: apps.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: parent.bottom }
    across: true
    paper: Theme.skyBottom
    emptyText: ""
    rows: vm.Banners
    delegate: BannerCard {
      required property var row
      required property int index
      objectName: "banner"
      width: phone.device.width * 0.78
      picture: row.Picture
      remaining: row.Remaining
      onClicked: act("PressBanner", index)
    }
  }
}
