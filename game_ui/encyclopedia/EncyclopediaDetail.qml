import QtQuick
import Game
import "../icons"
import "../kit"

// One guard of the maze: its pictures on the left, and what is known of it on the right.
Item {
  id: page
  anchors.fill: parent

  Swipe { objectName: "swipeablePanel"; anchors.fill: parent; onSwiped: by => act("Turn", by) }

  DetailPage {
    objectName: "ui"
    visible: opacity > 0
    opacity: vm.IsFullScreen ? 0 : 1
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    share: 0.36

    figure: [
      Box {
        id: photo
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, (parent.height - strip.cellHeight - 3 * Theme.gapL) * 16 / 9)
        height: width * 9 / 16
        radius: Theme.radiusL
        color: Theme.paper
        colorTo: Theme.paper
        lift: Theme.liftCard
        shadow: Theme.shade
        Poster {
          objectName: "rawImage"
          anchors { fill: parent; margins: Theme.gapS }
          key: vm.Picture
          radius: Theme.radiusM
        }
        EmptyNote { objectName: "empty"; anchors.fill: parent; visible: !vm.Picture; text: "まだ見られるイラストがありません" }
        Arrows {
          anchors { fill: parent; margins: Theme.gapL }
          canGoBack: vm.CanTurn
          canGoOn: vm.CanTurn
          onTurned: by => act("Turn", by)
        }
      },
      IconButton {
        id: expand
        objectName: "screenOnButton"
        anchors { right: photo.right; verticalCenter: strip.verticalCenter }
        visible: vm.Picture
        icon: "expand"
        onClicked: act("SwitchFullScreen", true)
      },
      IconStrip {
        id: strip
        name: "illustration"
        anchors { top: photo.bottom; topMargin: Theme.gapM; left: photo.left; right: photo.right }
        anchors { leftMargin: expand.width + Theme.gapM; rightMargin: expand.width + Theme.gapM }
        side: 240
        cellHeight: 134
        icons: vm.Icons
        onPicked: index => act("SelectIllustration", index)
      }
    ]

    Column {
      id: profile
      width: parent.width
      spacing: Theme.gapS
      Label { objectName: "nameText"; width: parent.width; text: vm.Profile.Name; size: Theme.sizeHeading; weight: Theme.heavy }
      InfoRow { width: parent.width; icon: "shield"; text: "タイプ"; value: vm.Profile.TypeName }
      InfoRow { width: parent.width; icon: "tag"; text: "識別番号"; value: vm.Profile.Identification }
      InfoRow { width: parent.width; icon: "ruler"; text: "全高"; value: vm.Profile.Height }
      InfoRow { width: parent.width; icon: "school"; text: "所属"; value: vm.Profile.Affiliation }
    }
    Scroll {
      topic: vm.Profile.Name
      anchors { left: parent.left; right: parent.right; top: profile.bottom; bottom: pilots.top; topMargin: Theme.gapL; bottomMargin: Theme.gapM }
      Label { objectName: "descriptionText"; width: parent.width; wrap: true; text: vm.Profile.Description; lineHeight: 1.5 }
    }
    Button {
      id: pilots
      objectName: "pilotButton"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
      visible: vm.Profile.HasPilots
      icon: "users"
      text: "パイロットを見る"
      onClicked: act("MoveToCharacterPortal")
    }
  }
  Swipe {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: vm.IsFullScreen
    isWayBack: visible
    onSwiped: by => act("Turn", by)
    onClicked: act("SwitchFullScreen", false)
  }
}
