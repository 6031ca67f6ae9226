import QtQuick
import Game

// The index tabs on the left edge of a page. Rows have `Text`, `Icon` and `Badge`. More than fit are scrolled.
Flickable {
  id: bar
  property var rows: []
  property int current: 0
  readonly property alias count: entries.count
  readonly property real step: Theme.touchLarge + Theme.gapS  // from one to the next
  signal picked(int index)
  width: Theme.categoryWidth
  height: Math.min(contentHeight, parent.height - 2 * y)
  contentHeight: count * step - Theme.gapS
  interactive: contentHeight > height
  clip: interactive
  boundsBehavior: Flickable.StopAtBounds

  function showCurrent() {
    let from = current * step
    contentY = Math.max(from + Theme.touchLarge - height, Math.min(contentY, from))
  }
  onCurrentChanged: showCurrent()
  onHeightChanged: showCurrent()

  Repeater {
    id: entries
    model: bar.rows
    Touch {
      id: tab
      objectName: "category"
      required property int index
      required property var modelData
      readonly property bool on: index === bar.current
      y: index * bar.step
      width: bar.width
      height: Theme.touchLarge
      sound: on ? "" : "TabSwitch"
      onClicked: if (!on) bar.picked(index)

      Box {
        x: tab.on ? 0 : tab.hovered ? Theme.gapM : Theme.gapL
        width: parent.width - x + (tab.on ? 1 : 0)  // an open tab and its page are one sheet
        height: parent.height
        radius: Theme.radiusL
        round: Box.Left
        across: true
        color: tab.on ? Theme.paper : Theme.tab
        colorTo: tab.on ? Theme.paper : Theme.tabTo
        Behavior on x { NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
        Box {
          visible: tab.on
          x: Theme.gapS + Theme.gapXS
          anchors.verticalCenter: parent.verticalCenter
          width: Theme.edge; height: parent.height * 0.5
          radius: Theme.roundEnds
          color: Theme.azure
        }
        Icon {
          id: sign
          x: Theme.gapL + Theme.gapXS
          anchors.verticalCenter: parent.verticalCenter
          width: name ? implicitWidth : 0
          name: tab.modelData.Icon ?? ""
          size: Theme.sizeLarge
          color: tab.on ? Theme.azure : Theme.inkSoft
        }
        Label {
          anchors {
            left: sign.right
            right: parent.right
            leftMargin: Theme.gapS + Theme.gapXS
            rightMargin: Theme.gapM
            verticalCenter: parent.verticalCenter
          }
          height: parent.height - Theme.gapM
          wrap: true
          text: tab.modelData.Text ?? tab.modelData
          size: Theme.sizeSmall
          weight: Theme.bold
          color: tab.on ? Theme.ink : Theme.inkSoft
        }
      }
      Badge { x: Theme.gapXS; y: -Theme.gapXS; text: tab.modelData.Badge ?? "" }
    }
  }
}
