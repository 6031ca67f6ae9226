import QtQuick
import Game

// A short notice: a ribbon of paper between two wings.
Box {
  id: toast
  property string text
  property bool warns: false
  readonly property var look: Theme.tones[warns ? "accent" : "primary"]
  implicitWidth: Math.min(words.implicitWidth + 2 * Theme.touchLarge, Theme.toastWidth)
  implicitHeight: Theme.touchLarge
  radius: Theme.roundEnds
  color: Theme.paper
  colorTo: look.pale
  border: 4
  borderColor: look.top
  lift: Theme.liftPanel
  shadow: Theme.shade
  Label {
    id: words
    anchors.centerIn: parent
    width: Math.min(implicitWidth, toast.width - Theme.touch)
    align: Label.Center
    text: toast.text
    weight: Theme.bold
    color: toast.look.deep
  }
}
