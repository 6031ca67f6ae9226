import QtQuick

// Ends the film that the controller's `FilmScreen` shows, which is called Film.
Button {
  objectName: "skipButton"
  anchors { right: parent?.right; bottom: parent?.bottom; margins: Theme.gapXL }
  visible: vm.Film?.IsPlaying ?? false
  icon: "skip"
  text: "スキップ"
  onClicked: act("Film.AskToSkip")
}
