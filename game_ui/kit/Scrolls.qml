import QtQuick
import Game

// What lists, grids and long texts have in common: soft edges where more follows, a bar to scroll by, and a student
// who says when there is nothing. What is scrolled has the whole width; the bar and the shadows lie in the margin beside it.
Item {
  id: scrolls
  property Flickable view
  property int count: 1
  default property alias scrolled: window.data
  property string emptyText
  property bool isLost: false          // what belongs here could not be loaded
  property string emptyBy: "n10001"    // who says so; Soveki, n10002, where Lumo stands beside the list
  property color paper: Theme.paper
  property bool across: false

  // So many cells are few: they are larger, and somebody stands beside them (`TabPage.cards`). What the player filters
  // keeps its size.
  property int few: 0
  property int most: 0
  property real largest: 1    // for which they have room
  readonly property bool areFew: most > 0 && most <= few
  readonly property real growth: areFew ? Math.max(1, Math.min(1.5, largest)) : 1

  readonly property string axis: across ? "contentX" : "contentY"
  readonly property real room: across ? view.width : view.height
  readonly property real length: across ? view.contentWidth : view.contentHeight
  readonly property real start: across ? view.originX : view.originY
  // Where it can be scrolled to, with the margins around what it shows.
  readonly property real first: start - (across ? view.leftMargin : view.topMargin)
  readonly property real last: start + length - room + (across ? view.rightMargin : view.bottomMargin)
  readonly property var seen: view.visibleArea
  /// As high as it would be with everything in sight.
  readonly property real needs: count ? length * growth + 2 * Theme.gapS : nothing.implicitHeight
  /// Whether there is more than fits. Otherwise nothing can be scrolled.
  readonly property bool overflows: length > room + 1
  readonly property bool atStart: across ? view.atXBeginning : view.atYBeginning
  readonly property bool atEnd: across ? view.atXEnd : view.atYEnd
  readonly property bool isBarHeld: bar.pressed

  // The row at which a list opens when it has been filled; -1 for the last one.
  property int opensAt: 0
  property bool isOpen: false
  property real openedAt: NaN          // where it stands until somebody scrolls
  function open() {
    isOpen = count > 0 && room > 0
    if (!isOpen || !view.forceLayout) return
    showChosen()
    if (opensAt === 0) return
    view.forceLayout()
    for (let i = 0; i < 2; ++i) {  // the first time tells the sizes of the rows, the second time it arrives
      if (opensAt > 0) view.positionViewAtIndex(Math.min(opensAt, count - 1), ListView.Beginning)
      else view.positionViewAtEnd()
    }
    if (opensAt < 0) view[axis] += across ? view.rightMargin : view.bottomMargin
    else if (view[axis] < last - 1) view[axis] = Math.max(first, view[axis] - Theme.gapL)    // the edge covers nothing of it
    openedAt = view[axis]
  }
  // The row that is chosen, if it may be out of sight when that happens. Otherwise nothing moves.
  property int chosen: -1
  function showChosen() {
    if (chosen < 0 || !isOpen) return
    view.forceLayout()
    view.positionViewAtIndex(Math.min(chosen, count - 1), ListView.Contain)
  }
  onChosenChanged: showChosen()
  onRoomChanged: if (!isOpen || view[axis] === openedAt) open()    // a window takes its size when it knows its rows
  onOpensAtChanged: open()
  function openAnew() {
    travel.stop()
    most = count
    view[axis] = first
    open()
  }
  Connections { target: vm; function onVisited() { scrolls.openAnew() } }
  property var topic    // whom it tells of, or which tab it belongs to: another one is opened anew, too
  onTopicChanged: openAnew()

  // Goes to a row, so many units in a second.
  function scrollTo(row, speed) {
    let from = view[axis]
    view.positionViewAtIndex(row, ListView.Beginning)
    let to = row === 0 ? first : view[axis]
    view[axis] = from
    travel.to = to
    travel.duration = 1000 * Math.abs(to - from) / Math.max(1, speed)
    travel.restart()
  }
  // Goes on by so many rows of equal size, from where it stands or is on its way to.
  function turn(by, speed) {
    let place = (travel.running ? travel.to : view[axis]) - start
    let row = Math.round(place * count / (length + view.spacing))
    scrollTo(Math.max(0, Math.min(count - 1, row + by)), speed)
  }
  NumberAnimation { id: travel; target: scrolls.view; property: scrolls.axis; easing.type: Easing.InOutQuad }

  property int arrived: 0

  // Cells of a list that is being filled come in one after another: each asks for its turn. Those that are scrolled
  // into view, or made anew with other rows, are simply there.
  function nextArrival() { return settled ? -1 : arrived++ }
  property bool settled: false
  onCountChanged: {
    most = Math.max(most, count)
    open()
    if (count && !settled) settling.start()
  }
  onVisibleChanged: if (!visible) { settled = false; arrived = 0 }
  Timer { id: settling; interval: Theme.stagger; onTriggered: scrolls.settled = true }

  Item {
    id: window
    anchors { fill: parent; leftMargin: -margin; rightMargin: -margin }
    readonly property int margin: scrolls.across ? 0 : Theme.gapL
    clip: true
  }

  component Edge: Box {
    property bool shown
    width: scrolls.across ? Theme.gapXL : window.width
    height: scrolls.across ? scrolls.height : Theme.gapXL
    across: scrolls.across
    color: scrolls.paper
    colorTo: Qt.alpha(scrolls.paper, 0)
    opacity: shown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
  Edge {
    anchors.left: window.left
    shown: scrolls.overflows && !scrolls.atStart
  }
  Edge {
    anchors { right: window.right; bottom: parent.bottom }
    rotation: 180
    shown: scrolls.overflows && !scrolls.atEnd
  }

  Touch {
    id: bar
    objectName: "scrollBar"
    readonly property real share: scrolls.across ? scrolls.seen.widthRatio : scrolls.seen.heightRatio
    readonly property real place: scrolls.growth * scrolls.room * (scrolls.across ? scrolls.seen.xPosition : scrolls.seen.yPosition)
    readonly property real reach: Math.max(share * scrolls.growth * scrolls.room, Theme.touchSmall)
    readonly property bool held: pressed || hovered
    visible: scrolls.overflows
    x: scrolls.across ? place : parent.width
    y: scrolls.across ? parent.height - height : place
    width: scrolls.across ? reach : Theme.gapL
    height: scrolls.across ? Theme.gapL : reach
    onDragged: moved => {
      let next = scrolls.view[scrolls.axis] + (scrolls.across ? moved.x : moved.y) / share
      scrolls.view[scrolls.axis] = Math.max(scrolls.first, Math.min(scrolls.last, next))
    }
    Box {
      readonly property real inset: bar.held ? Theme.gapS : Theme.gapM - Theme.gapXS
      anchors {
        fill: parent
        leftMargin: scrolls.across ? 0 : inset
        rightMargin: scrolls.across ? 0 : Theme.gapXS
        topMargin: scrolls.across ? inset : 0
        bottomMargin: scrolls.across ? Theme.gapXS : 0
      }
      radius: Theme.roundEnds
      color: bar.pressed ? Theme.azure : Theme.wildBlueYonder
      opacity: scrolls.view.moving || bar.held ? 0.9 : 0.45
      Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    }
  }

  Loader {
    id: nothing
    anchors.fill: parent
    active: scrolls.count === 0 && scrolls.emptyText
    sourceComponent: EmptyNote { text: scrolls.isLost ? "読み込めませんでした" : scrolls.emptyText; student: scrolls.emptyBy }
  }
}
