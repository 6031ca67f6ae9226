import QtQuick

// Ends the film that the controller's `FilmScreen` shows, which is called Film, and tells while it is on its way.
Item {
  anchors.fill: parent
  visible: vm.Film?.IsPlaying ?? false
  LoadingSign {
    anchors.rightMargin: skip.width + Theme.gapL
    visible: vm.Film?.IsLoading ?? false
  }
  Button {
    id: skip
    objectName: "skipButton"
    anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
    icon: "skip"
    text: "スキップ"
    onClicked: act("Film.AskToSkip")
  }
}
