import QtQuick
import Game

// A sticker that says that something waits. A red "!" asks: here something can be received, or done, now. All else only
// tells, and is quiet: a mere dot "•" for what is new, a word or a number.
Box {
  id: badge
  property string text
  readonly property bool asks: text === "!"
  readonly property bool isDot: text === "•"
  readonly property var look: Theme.tones[asks ? "danger" : "primary"]
  visible: text
  implicitWidth: isDot ? implicitHeight : Math.max(implicitHeight, sign.implicitWidth + Theme.gapM)
  implicitHeight: isDot ? Theme.gapL : Theme.sizeNote * 1.8
  radius: Theme.roundEnds
  color: asks || isDot ? look.top : look.pale
  colorTo: asks || isDot ? look.bottom : look.pale
  border: isDot ? Theme.frame : 3
  borderColor: Theme.paper
  lift: Theme.liftLow
  shadow: Theme.shade
  Label {
    id: sign
    anchors.centerIn: parent
    visible: !badge.isDot
    text: badge.text
    size: Theme.sizeNote
    weight: Theme.heavy
    color: badge.asks ? Theme.inkOnColor : badge.look.deep
  }
  onVisibleChanged: if (visible) pop.restart()
  NumberAnimation on scale { id: pop; from: 0; to: 1; duration: Theme.calm; easing.type: Theme.spring }
}
