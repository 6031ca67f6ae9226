import QtQuick
import Game
import "../kit"

// Somebody leads the player: the screen goes dim but for what is to be touched, and a note says what to do.
Item {
  id: guide
  anchors.fill: parent

  // What shines through, and the part of it that can be touched.
  property var lit: []
  property var open: []
  function collect() {
    const rows = []
    for (let i = 0; i < holes.count; ++i) if (holes.itemAt(i)) rows.push(holes.itemAt(i).row)
    lit = rows.map(row => Qt.rect(row.X, row.Y, row.Width, row.Height))
    open = lit.filter((place, i) => rows[i].IsOpen)
    dim.requestPaint()
  }
  // Nobody passes over words that they have not seen yet.
  function goOn() { if (!narration.visible || narration.opacity === 1) act("Advance") }

  Raised {
    anchors.fill: parent
    order: vm.OrderInLayer ?? 0
    visible: vm.IsShown ?? false
    onVisibleChanged: if (visible) coming.restart()
    NumberAnimation on opacity { id: coming; from: 0; to: 1; duration: Theme.brisk }

    Touch {
      objectName: "guideCover"
      sound: ""
      anchors.fill: parent
      visible: vm.HasBackground ?? true
      holes: guide.open
      onClicked: guide.goOn()
      Canvas {
        id: dim
        anchors.fill: parent
        // Where nothing is said or shown, windows stand over the page as usual.
        opacity: narration.visible || guide.lit.length > 0 ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
        onPaint: {
          const paint = getContext("2d")
          paint.reset()
          paint.fillStyle = Theme.backdrop
          paint.fillRect(0, 0, width, height)
          paint.globalCompositeOperation = "destination-out"
          paint.fillStyle = "black"
          for (const hole of guide.lit) {
            paint.beginPath()
            paint.roundedRect(hole.x, hole.y, hole.width, hole.height, Theme.radiusM, Theme.radiusM)
            paint.fill()
          }
        }
      }
    }

    Repeater {
      id: holes
      model: vm.Holes
      onItemAdded: guide.collect()
      onItemRemoved: guide.collect()
      delegate: Item {
        id: hole
        objectName: "guidedTo"
        required property var row
        onRowChanged: guide.collect()
        x: row.X; y: row.Y; width: row.Width; height: row.Height
        Box {
          anchors { fill: parent; margins: -Theme.gapS }
          radius: Theme.radiusM + Theme.gapS
          border: Theme.edge
          borderColor: Theme.tones.accent.bottom
          SequentialAnimation on opacity {
            loops: Animation.Infinite
            NumberAnimation { to: 0.4; duration: Theme.slow; easing.type: Easing.InOutSine }
            NumberAnimation { to: 1; duration: Theme.slow; easing.type: Easing.InOutSine }
          }
        }
        GuideArrow {
          // On the other side where the words would lie over it.
          function isCovered(upward) {
            const left = hole.x + x, top = hole.y + (upward ? hole.height + Theme.gapM : -height - Theme.gapM)
            return !!vm.Narration && left < narration.x + narration.width && left + width > narration.x
              && top < narration.y + narration.height && top + height > narration.y
          }
          readonly property bool isBelow: hole.row.Arrow === "Upward"
          visible: hole.row.Arrow !== "None"
          upward: isCovered(isBelow) ? !isBelow : isBelow
          // It stays on the screen.
          x: Math.max(-hole.x, Math.min((hole.width - width) / 2, guide.width - hole.x - width))
          y: Math.max(-hole.y, Math.min(upward ? hole.height + Theme.gapM : -height - Theme.gapM, guide.height - hole.y - height))
        }
      }
    }

    DragArrow {
      visible: !!vm.DragArrow
      x: vm.DragArrow?.X ?? 0
      y: vm.DragArrow?.Y ?? 0
      width: vm.DragArrow?.Width ?? 0
      height: vm.DragArrow?.Height ?? 0
    }

    Narration {
      id: narration
      visible: !!vm.Narration
      text: vm.Narration?.Text ?? ""
      picture: vm.Narration?.Picture ?? ""
      isFace: vm.Narration?.IsFace ?? true
      canAdvance: vm.CanAdvance ?? false
      // Where they are wanted, unless they cover less of what is shown elsewhere: at the top, in the middle, at the bottom,
      // or there at the side, where they can be narrower.
      readonly property int wanted: Math.max(0, ["Top", "Center", "Bottom"].indexOf(vm.Narration?.PositionType))
      function placesFor(size) {
        const lines = [wanted, 1, wanted === 2 ? 0 : 2].map(place =>
          Theme.headerRoom + (guide.height - size.height - 2 * Theme.headerRoom) * place / 2 - guide.height * (vm.Narration?.Shift ?? 0))
        const columns = [(guide.width - size.width) / 2, Theme.touch, guide.width - size.width - Theme.gapXL]    // its face looks over the edge
        return [].concat(...columns.map(x => lines.map(y => Qt.rect(x, y, size.width, size.height))))
      }
      function covered(place) {
        const over = (from, size, low, length) => Math.max(0, Math.min(from + size, low + length) - Math.max(from, low))
        return guide.lit.reduce((all, hole) =>
          all + over(place.x, place.width, hole.x, hole.width) * over(place.y, place.height, hole.y, hole.height), 0)
      }
      function bestFor(size) { return placesFor(size).reduce((best, place) => covered(place) < covered(best) ? place : best) }
      // As large as most of them are: what they say comes later than their width.
      readonly property size wide: Qt.size(1180, 260)
      readonly property size narrow: Qt.size(780, 340)
      width: covered(bestFor(narrow)) < covered(bestFor(wide)) ? narrow.width : wide.width
      readonly property rect place: bestFor(Qt.size(width, height))
      x: place.x
      y: place.y
      Behavior on x { enabled: narration.opacity === 1; NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
      Behavior on y { enabled: narration.opacity === 1; NumberAnimation { duration: Theme.brisk; easing.type: Theme.settle } }
      onClicked: guide.goOn()
    }
  }
}
