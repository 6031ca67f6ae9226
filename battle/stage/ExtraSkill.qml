import QtQuick
import Game
import "../../game_ui/kit"

// What fills the screen for an extra skill: the student in her own place, which is dark while light rushes past, and
// bright from the moment in which she acts.
Item {
  id: root
  property alias scenery: behind.key
  property alias name: words.text
  property bool leaving: false
  readonly property int deed: 1300  // when she acts, as in the clip of her figure
  anchors.fill: parent
  opacity: leaving ? 0 : 1
  Behavior on opacity { NumberAnimation { duration: 160 } }

  Rectangle { anchors.fill: parent; color: Theme.dark }
  Picture {
    id: behind
    anchors.fill: parent
    fillMode: Picture.Crop
    tint: Theme.dusk
    NumberAnimation on scale { from: 1.22; to: 1.05; duration: 2600; easing.type: Easing.OutCubic }
    SequentialAnimation on tint {
      PauseAnimation { duration: root.deed - 150 }
      ColorAnimation { to: Theme.white; duration: 200 }
    }
  }
  Beams {  // behind her
    x: parent.width / 2
    y: parent.height * 0.42
    light: Qt.alpha(Theme.sunbeam, 0.5)
    turn: 24000
    opacity: 0
    SequentialAnimation on opacity {
      PauseAnimation { duration: root.deed - 50 }
      NumberAnimation { to: 1; duration: 160 }
    }
  }
  Repeater {
    model: 14
    Rectangle {
      id: streak
      required property int index
      readonly property real way: (index * 37 % 14) / 14
      width: 900 + 700 * way
      height: 6 + index * 29 % 46
      y: root.height * ((index * 0.618) % 1)
      rotation: -14
      radius: height / 2
      color: index % 3 === 0 ? Theme.marker : Theme.streak
      NumberAnimation on x {
        from: root.width + 200; to: -2200
        duration: 420 + 380 * streak.way; loops: Animation.Infinite
      }
    }
  }
  Item {
    id: hero
    anchors.fill: parent
    Item { objectName: "place"; anchors { centerIn: parent; verticalCenterOffset: Theme.gapXXL } }
    transform: Translate { id: entering }
    ParallelAnimation {
      running: true
      NumberAnimation { target: entering; property: "x"; from: 760; to: 0; duration: 380; easing.type: Easing.OutExpo }
      NumberAnimation { target: hero; property: "scale"; from: 1.3; to: 1; duration: 700; easing.type: Easing.OutCubic }
    }
  }
  Rectangle { anchors { left: parent.left; right: parent.right; top: parent.top } height: Theme.touchSmall; color: Theme.dark }
  Rectangle { anchors { left: parent.left; right: parent.right; bottom: parent.bottom } height: Theme.touchSmall; color: Theme.dark }
  Label {  // what she does, at the moment when she does it
    id: words
    anchors { left: parent.left; leftMargin: Theme.touchSmall; bottom: parent.bottom; bottomMargin: 2 * Theme.touchSmall }
    size: 1.5 * Theme.sizeDisplay
    lineHeight: 1
    weight: Theme.heavy
    letterSpacing: 0.04
    color: Theme.paper
    outline: Theme.tones.primary.deep
    outlineWidth: 0.14
    opacity: 0
    transformOrigin: Item.BottomLeft
    SequentialAnimation {
      running: true
      PauseAnimation { duration: root.deed - 50 }
      PropertyAction { target: words; property: "opacity"; value: 1 }
      NumberAnimation { target: words; property: "scale"; from: 2.2; to: 1; duration: 180; easing.type: Easing.OutQuad }
      NumberAnimation { target: words; property: "scale"; to: 1.06; duration: 1300 }
    }
  }
  Rectangle {  // a flash when she comes, and a smaller one when she acts
    anchors.fill: parent
    SequentialAnimation on opacity {
      NumberAnimation { from: 1; to: 0; duration: 320; easing.type: Easing.OutQuad }
      PauseAnimation { duration: root.deed - 320 }
      NumberAnimation { from: 0.6; to: 0; duration: 260; easing.type: Easing.OutQuad }
    }
  }
}
