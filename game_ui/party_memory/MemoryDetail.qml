import QtQuick
import Game
import "../kit"

// A memory as a photograph, beside what there is to know of it. The player leafs through the others, and can look at the
// picture alone, which then fills the screen.
Item {
  id: page
  anchors.fill: parent

  Picture {    // the room is filled by its colours
    anchors { fill: parent; margins: -Theme.gapXXL }
    opacity: sheet.opacity
    key: vm.Model.Picture
    fillMode: Picture.Crop
    blur: 40
  }
  Swipe { objectName: "swipeablePanel"; anchors.fill: parent; onSwiped: by => act("Turn", by) }

  DetailPage {
    id: sheet
    visible: opacity > 0
    opacity: vm.IsPictureAlone ? 0 : 1
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    share: 0.4
    needs: about.needs
    MemorySheet { id: about; anchors.fill: parent }
    figure: [
      Box {
        id: photo
        anchors.centerIn: parent
        width: Math.min(parent.width, (parent.height - 2 * (Theme.touchSmall + Theme.gapL)) * 16 / 9)
        height: width * 9 / 16
        radius: Theme.radiusL
        color: Theme.paper
        lift: Theme.liftPanel
        shadow: Theme.shade
        Poster {
          objectName: "memoryImage"
          anchors { fill: parent; margins: Theme.gapS }
          key: vm.Model.Picture
          radius: Theme.radiusM
        }
      },
      Arrows {
        anchors { left: photo.left; right: photo.right; top: photo.bottom; topMargin: Theme.gapL }
        height: Theme.touchSmall
        canGoBack: vm.Model.CanTurn
        canGoOn: vm.Model.CanTurn
        onTurned: by => act("Turn", by)
      },
      IconButton {
        objectName: "screenOnButton"
        anchors { horizontalCenter: photo.horizontalCenter; top: photo.bottom; topMargin: Theme.gapL }
        icon: "expand"
        onClicked: act("ShowPictureAlone", true)
      }
    ]
  }
  Swipe {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: vm.IsPictureAlone
    isWayBack: visible
    onSwiped: by => act("Turn", by)
    onClicked: if (!done) act("ShowPictureAlone", false)
  }
}
