import QtQuick
import Game
import "../kit"

// The way to the looks of home and to its music. Both cards show how home is now.
Page {
  id: page
  footerRoom: Theme.footerRoom

  component Entry: Card {
    id: entry
    property string icon
    property string text
    property string note
    property int order
    default property alias shown: window.data
    width: (page.width - 2 * Theme.gapXXL) * 0.3
    height: Math.min(parent.height * 0.8, width * 1.15)
    anchors.verticalCenter: parent.verticalCenter

    readonly property bool arrived: vm.HasArrived
    onArrivedChanged: arrive()
    Component.onCompleted: arrive()
    function arrive() {
      arriving.stop()
      opacity = 0
      if (arrived) arriving.start()
    }
    transform: Translate { id: place }
    SequentialAnimation {
      id: arriving
      PauseAnimation { duration: 50 * entry.order }
      ParallelAnimation {
        NumberAnimation { target: entry; property: "opacity"; to: 1; duration: 300; easing.type: Easing.OutQuint }
        NumberAnimation { target: place; property: "y"; from: 120; to: 0; duration: 300; easing.type: Easing.OutQuint }
      }
    }

    Item {
      id: window
      anchors { left: parent.left; right: parent.right; top: parent.top; bottom: words.top; margins: Theme.gapL }
      clip: true
    }
    Column {
      id: words
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      spacing: Theme.gapXS
      Row {
        spacing: Theme.gapM
        Icon { anchors.verticalCenter: parent.verticalCenter; name: entry.icon; size: Theme.sizeTitle; color: Theme.azure }
        Label { anchors.verticalCenter: parent.verticalCenter; text: entry.text; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink }
      }
      Label { width: parent.width; text: entry.note; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }

  Figure {
    objectName: "guide"
    key: "SCS/n10001"
    x: parent.width * 0.17
    y: parent.height + Theme.footerRoom + 2.4 * Theme.card
    scale: 1.05
  }
  Row {
    anchors { right: parent.right; rightMargin: Theme.gapXXL }
    height: parent.height
    spacing: Theme.gapXXL
    Entry {
      objectName: "displaySettingButton"
      icon: "palette"
      text: "ホーム画面設定"
      note: "部屋と生徒をえらぶ"
      order: 0
      onClicked: act("MoveToDisplaySetting")
      Box {
        anchors.fill: parent
        radius: Theme.radiusM
        color: Theme.skyTop
        colorTo: Theme.skyBottom
        Icon { anchors.centerIn: parent; name: "home"; size: Theme.card; color: Theme.paper }
      }
      Picture { anchors.fill: parent; key: vm.RoomPicture; fillMode: Picture.Crop; radius: Theme.radiusM }
    }
    Entry {
      objectName: "bgmSettingButton"
      icon: "music"
      text: "BGM設定"
      note: vm.TrackName ? "♪ " + vm.TrackName : "音楽をえらぶ"
      order: 1
      onClicked: act("MoveToBgmSetting")
      Disc { anchors.centerIn: parent; width: Math.min(parent.width, parent.height) - Theme.gapS; picture: vm.TrackPicture; turns: true }
    }
  }
}
