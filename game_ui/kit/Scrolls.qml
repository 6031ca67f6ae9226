import QtQuick
import Game

// What lists and grids show besides their cells: soft edges where more follows, a bar to scroll by, and words for when
// there is nothing.
Item {
  id: scrolls
  property Flickable view
  property int count
  property string emptyText
  property string emptyIcon
  property color paper: Theme.paper

  // The row at which a list opens when it has been filled; -1 for the last one.
  property int opensAt: 0
  property bool isOpen: false
  function open() {
    isOpen = count > 0 && view?.height > 0
    if (!isOpen || opensAt === 0 || !view.forceLayout) return
    view.forceLayout()
    for (let i = 0; i < 2; ++i) {  // the first time tells the heights of the rows, the second time it arrives
      if (opensAt > 0) view.positionViewAtIndex(Math.min(opensAt, count - 1), ListView.Beginning)
      else view.positionViewAtEnd()
    }
    if (opensAt < 0) view.contentY += view.bottomMargin
  }
  onHeightChanged: if (!isOpen) open()

  property int arrived: 0

  // Cells of a list that is being filled come in one after another: each asks for its turn. Those that are scrolled
  // into view are simply there.
  function nextArrival() { return settling.running || !settled ? arrived++ : -1 }
  property bool settled: false
  onCountChanged: {
    open()
    if (count && !settled) settling.start()
  }
  onVisibleChanged: if (!visible) { settled = false; arrived = 0 }
  Timer { id: settling; interval: Theme.slow; onTriggered: scrolls.settled = true }

  readonly property bool upright: view.contentHeight > view.height + 1

  parent: view
  anchors.fill: parent
  z: 2

  component Edge: Box {
    property bool shown
    width: scrolls.width
    height: Theme.gapXL
    color: scrolls.paper
    colorTo: Qt.alpha(scrolls.paper, 0)
    opacity: shown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
  Edge { shown: scrolls.upright && !scrolls.view.atYBeginning }
  Edge { anchors.bottom: parent.bottom; rotation: 180; shown: scrolls.upright && !scrolls.view.atYEnd }

  Touch {
    id: bar
    objectName: "scrollBar"
    readonly property real share: scrolls.view.visibleArea.heightRatio
    property real from
    visible: scrolls.upright
    x: parent.width - width
    y: scrolls.view.visibleArea.yPosition * parent.height
    width: Theme.gapL
    height: Math.max(share * parent.height, Theme.touchSmall)
    onDown: from = scrolls.view.contentY
    onDragged: moved => {
      let end = scrolls.view.originY + scrolls.view.contentHeight - scrolls.view.height
      scrolls.view.contentY = Math.max(scrolls.view.originY, Math.min(end, scrolls.view.contentY + moved.y / share))
    }
    Box {
      anchors {
        fill: parent
        leftMargin: bar.pressed || bar.hovered ? Theme.gapS : Theme.gapM - Theme.gapXS
        rightMargin: Theme.gapXS
      }
      radius: Theme.roundEnds
      color: bar.pressed ? Theme.azure : Theme.wildBlueYonder
      opacity: scrolls.view.moving || bar.pressed || bar.hovered ? 0.9 : 0.45
      Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    }
  }

  Loader {
    anchors.centerIn: parent
    active: scrolls.count === 0 && scrolls.emptyText
    sourceComponent: Column {
      spacing: Theme.gapM
      Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        name: scrolls.emptyIcon
        size: Theme.sizeDisplay
        color: Theme.line
      }
      Label {
        width: scrolls.width - 2 * Theme.gapXL
        align: Label.Center
        wrap: true
        text: scrolls.emptyText
        color: Theme.inkFaint
        weight: Theme.bold
      }
    }
  }
}
