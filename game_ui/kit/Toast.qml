import QtQuick
import Game

// A short notice over everything: beside a page's or a window's title, or in the middle with the picture of a heading.
Box {
  id: toast
  property string text
  property string heading
  property bool warns: false
  property real at: 0    // where it covers nothing, and the width that it may have there
  property real room: Theme.toastMost
  readonly property var look: Theme.tones[warns ? "accent" : "primary"]
  function sparkle() { sparks.play("VE/schoollevel/sub") }
  onVisibleChanged: if (visible) glow.restart()

  readonly property real content: Math.max(words.implicitWidth, headline.visible ? headline.width : 0)
  x: heading ? (parent.width - width) / 2 : at
  y: ((heading ? parent.height : Theme.headerRoom) - height) / 2
  implicitWidth: Math.min(Math.max(content + 2 * Theme.touch, Theme.toastLeast), Theme.toastMost, heading ? Theme.toastMost : room)
  implicitHeight: heading ? 2.4 * Theme.touchLarge : Theme.touch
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
      width: Math.min(implicitWidth, toast.width - Theme.touch)
      height: toast.heading ? implicitHeight : toast.height - Theme.gapM
      wrap: true
      maximumLines: 2
      align: Label.Center
      text: toast.text
      size: Theme.sizeLarge
      weight: Theme.bold
      color: toast.look.deep
    }
  }
}
