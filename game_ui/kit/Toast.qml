import QtQuick
import Game

// A short notice over everything. It may have a picture with a heading.
Box {
  id: toast
  property string text
  property string heading
  property bool warns: false
  property bool isAbove: false  // at the upper edge of the screen instead of in its middle
  readonly property var look: Theme.tones[warns ? "accent" : "primary"]
  function sparkle() { glow.restart(); sparks.play("VE/schoollevel/sub") }

  readonly property real content: Math.max(words.implicitWidth, headline.visible ? headline.width : 0)
  implicitWidth: Math.min(Math.max(content + 2 * Theme.touch, Theme.toastLeast), Theme.toastMost)
  implicitHeight: heading ? 2 * Theme.touchLarge : Theme.touchLarge
  radius: Theme.roundEnds
  color: Theme.paper
  colorTo: look.pale
  border: Theme.frame
  borderColor: look.top
  lift: Theme.liftPanel
  shadow: Theme.shade

  SequentialAnimation {
    id: glow
    NumberAnimation { target: toast; property: "scale"; to: 1.06; duration: Theme.brisk; easing.type: Theme.settle }
    NumberAnimation { target: toast; property: "scale"; to: 1; duration: Theme.calm; easing.type: Theme.spring }
  }
  Effect { id: sparks; anchors.centerIn: parent }
  Column {
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture { id: headline; anchors.horizontalCenter: parent.horizontalCenter; visible: key; key: toast.heading }
    Label {
      id: words
      anchors.horizontalCenter: parent.horizontalCenter
      width: Math.min(implicitWidth, Theme.toastMost - Theme.touch)
      align: Label.Center
      text: toast.text
      size: Theme.sizeLarge
      weight: Theme.bold
      color: toast.look.deep
    }
  }
}
