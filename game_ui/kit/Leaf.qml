import QtQuick

// What lies on a page comes in softly when another tab above it has been opened.
//
//   Leaf { target: list; current: vm.Shelves.Current }
NumberAnimation {
  property int current
  onCurrentChanged: restart()
  property: "opacity"
  from: 0.1
  to: 1
  duration: Theme.calm
}
