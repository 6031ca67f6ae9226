import QtQuick
import Game
import "../kit"

// The page of an event, which comes after its film: the poster, and beside it what there is to do while it lasts.
Item {
  default property alias content: ways.data
  anchors.fill: parent

  Page {
    footerRoom: Theme.footerRoom
    visible: opacity > 0
    opacity: vm.IsOpen ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }

    EventPoster { id: poster; width: 620; height: parent.height }
    EventClosed { anchors.fill: ways; visible: vm.Face.IsQuestClose }
    Item {
      id: ways
      anchors { left: poster.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }
      visible: !vm.Face.IsQuestClose
    }
  }
  FilmSkip {}
}
