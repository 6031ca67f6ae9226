import QtQuick
import Game
import "../kit"

// What there is to know of a memory, over its picture. The player leafs through the others, and can look at the picture
// alone.
Item {
  id: page
  anchors.fill: parent

  Swipe { objectName: "swipeablePanel"; anchors.fill: parent; onSwiped: by => act("Turn", by) }

  DetailPage {
    visible: opacity > 0
    opacity: vm.IsPictureAlone ? 0 : 1
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    share: 0.4
    MemorySheet { anchors.fill: parent }
    figure: [
      IconButton {
        objectName: "leftArrowButton"
        anchors { left: parent.left; verticalCenter: parent.verticalCenter }
        visible: vm.Model.CanTurn
        icon: "left"
        onClicked: act("Turn", -1)
      },
      IconButton {
        objectName: "rightArrowButton"
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        visible: vm.Model.CanTurn
        icon: "right"
        onClicked: act("Turn", 1)
      },
      IconButton {
        objectName: "screenOnButton"
        anchors { left: parent.left; bottom: parent.bottom }
        icon: "expand"
        onClicked: act("ShowPictureAlone", true)
      }
    ]
  }
  Touch {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: vm.IsPictureAlone
    isWayBack: visible
    onClicked: act("ShowPictureAlone", false)
  }
}
