import QtQuick
import Game

// A few views of the same thing, side by side. A row is a text, or has `Text`, `Badge` and `IsLocked`, which answers why.
//
//   Tabs { rows: ["デイリー", "ウィークリー"]; current: vm.Tab; onPicked: index => act("Show", index) }
Box {
  id: tabs
  property var rows: []
  property int current: 0
  property bool again: false    // the open one can be picked too: it leads back to its beginning
  readonly property alias count: entries.count
  signal picked(int index)
  readonly property real share: (width - 2 * Theme.gapXS) / Math.max(1, count)

  implicitHeight: Theme.touchSmall
  radius: Theme.roundEnds
  color: Theme.desk

  Box {
    x: Theme.gapXS + tabs.current * tabs.share
    y: Theme.gapXS
    width: tabs.share
    height: tabs.height - 2 * Theme.gapXS
    radius: Theme.roundEnds
    color: Theme.tones.primary.top
    colorTo: Theme.tones.primary.bottom
    lift: Theme.liftLow
    shadow: Theme.tones.primary.glow
    Behavior on x { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
  }
  Repeater {
    id: entries
    model: tabs.rows
    Touch {
      id: tab
      objectName: "tab"
      required property int index
      required property var modelData
      readonly property bool on: index === tabs.current
      readonly property bool isFull: badge.visible && words.implicitWidth + 2 * badge.width > width
      x: Theme.gapXS + index * tabs.share
      width: tabs.share
      height: tabs.height
      sound: on ? "" : "TabSwitch"
      onClicked: if (!on || tabs.again) tabs.picked(index)
      Label {
        id: words
        anchors { fill: parent; leftMargin: Theme.gapM; rightMargin: tab.isFull ? badge.width + Theme.gapXS : Theme.gapM }
        align: Label.Center
        text: tab.modelData.Text ?? tab.modelData
        size: Theme.sizeSmall
        weight: Theme.bold
        color: tab.on ? Theme.inkOnColor : tab.modelData.IsLocked ? Theme.inkFaint : tab.hovered ? Theme.inkBlue : Theme.inkSoft
      }
      Badge {
        id: badge
        x: Math.min(parent.width - width, (parent.width + words.implicitWidth) / 2)  // beside the words
        y: -Theme.gapS
        text: tab.modelData.Badge ?? ""
      }
    }
  }
}
