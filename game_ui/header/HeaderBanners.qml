import QtQuick
import Game
import "../kit"

// Banners that take turns. The player can pull the next one in; a tap picks the one that stands still.
Touch {
  id: carousel
  property var banners
  signal picked(int place)

  readonly property int count: pages.count
  property int current: 0
  property real pulled: 0  // how far the shown one has left its place
  property bool interrupted: false
  readonly property real threshold: width * 0.3

  height: width / 3
  visible: count > 0
  keeps: true
  onCountChanged: if (current >= count) current = 0

  function neighbour(by) { return (current + by + count) % count }
  // A page that has gone far enough has turned.
  function settle() {
    if (Math.abs(pulled) > threshold) current = neighbour(pulled < 0 ? 1 : -1)
    pulled = 0
  }
  function slideTo(place) {
    slide.to = place
    slide.restart()
  }
  onDown: {
    interrupted = slide.running
    slide.stop()
    settle()
  }
  onDragged: moved => { if (count > 1) pulled = Math.max(-width, Math.min(width, moved.x)) }
  onDragEnded: slideTo(Math.abs(pulled) > threshold ? Math.sign(pulled) * width : 0)
  onClicked: if (!interrupted && !slide.running) picked(current)

  NumberAnimation { id: slide; target: carousel; property: "pulled"; duration: 300; easing.type: Easing.OutQuad; onFinished: carousel.settle() }
  Timer {
    interval: 5000
    repeat: true
    running: carousel.visible && carousel.count > 1 && !carousel.pressed
    onTriggered: carousel.slideTo(-carousel.width)
  }

  Box { anchors.fill: parent; radius: Theme.radiusM; color: Theme.paper; lift: Theme.liftLow; shadow: Theme.shade }
  Item {
    anchors { fill: parent; margins: Theme.frame }
    clip: true
    Repeater {
      id: pages
      model: carousel.banners
      Picture {
        id: page
        required property int index
        required property var row
        // The next page comes from the right, the one before from the left; two pages do both.
        readonly property int side: index === carousel.current ? 0
          : carousel.pulled > 0 && index === carousel.neighbour(-1) ? -1
          : carousel.pulled < 0 && index === carousel.neighbour(1) ? 1 : 2
        visible: side < 2
        x: side * parent.width + carousel.pulled
        width: parent.width
        height: parent.height
        key: row.Picture
        fillMode: Picture.Crop
        radius: Theme.radiusM - Theme.frame
        Icon { anchors.centerIn: parent; visible: !page.key; name: "megaphone"; size: Theme.sizeDisplay; color: Theme.azure }
        Box {
          anchors { right: parent.right; top: parent.top; margins: Theme.gapS }
          visible: page.row.ExpireDate
          width: left.implicitWidth + Theme.gapM
          height: Theme.sizeNote * 1.5
          radius: Theme.roundEnds
          color: Theme.cover
          Label { id: left; objectName: "timeLeft"; anchors.centerIn: parent; text: page.row.ExpireDate; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
        }
      }
    }
  }
  PageDots {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapS }
    count: carousel.count
    current: carousel.current
    rest: Theme.paper
  }
}
