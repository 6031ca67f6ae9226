import QtQuick
import "../kit"

// The land through which a way leads: hills, trees and flowers cut out of paper, as in a pop-up book.
Canvas {
  id: land
  property var look        // one of `Theme.land`
  property int season: 0   // what grows there
  property real horizon    // where the meadow begins
  property var roadAt      // x => the middle of the road there; none on the hills far away
  readonly property color leaf: look.leaves[season % look.leaves.length]
  readonly property real cut: Theme.edge  // the white edge that scissors leave

  onLookChanged: requestPaint()
  onSeasonChanged: requestPaint()
  onWidthChanged: requestPaint()

  // The same land each time.
  function chance(of) { let value = Math.sin(of * 12.9898 + season) * 43758.5453; return value - Math.floor(value) }
  function edgeAt(x) {
    return horizon + 14 * Math.sin(x / 170 + season) + 9 * Math.sin(x / 61) + (roadAt ? 0 : 34 * Math.sin(x / 310 + 2))
  }

  function trace(paint, heightAt, from, to) {
    paint.beginPath()
    for (let x = from; x <= to + 24; x += 24) paint.lineTo(x, heightAt(x))
  }
  function disc(paint, x, y, radius, color) {
    paint.fillStyle = color
    paint.beginPath()
    paint.arc(x, y, radius, 0, 2 * Math.PI)
    paint.fill()
  }
  /// Paper throws a little shadow, then comes its white edge, then its colour.
  function paste(paint, shape) {
    paint.save()
    paint.translate(0, cut)
    shape(cut, Theme.shade, Theme.shade)
    paint.restore()
    shape(cut, Theme.paper, Theme.paper)
    shape(0, "", "")
  }

  function tree(paint, x, y, size, color) {
    paste(paint, (edge, crown, trunk) => {
      paint.fillStyle = trunk || look.trunk
      paint.fillRect(x - size * 0.07 - edge, y - size * 0.5, size * 0.14 + 2 * edge, size * 0.5 + edge)
      const fill = crown || color
      disc(paint, x - size * 0.22, y - size * 0.55, size * 0.24 + edge, fill)
      disc(paint, x + size * 0.22, y - size * 0.55, size * 0.24 + edge, fill)
      disc(paint, x, y - size * 0.78, size * 0.27 + edge, fill)
    })
    disc(paint, x - size * 0.06, y - size * 0.84, size * 0.14, Qt.lighter(color, 1.12))
  }
  function fir(paint, x, y, size, color) {
    paste(paint, (edge, crown, trunk) => {
      paint.fillStyle = trunk || look.trunk
      paint.fillRect(x - size * 0.06 - edge, y - size * 0.3, size * 0.12 + 2 * edge, size * 0.3 + edge)
      paint.fillStyle = crown || color
      for (const part of [0, 1, 2]) {
        const half = size * (0.3 - 0.06 * part) + edge, foot = y - size * (0.2 + 0.24 * part) + edge
        paint.beginPath()
        paint.moveTo(x - half, foot)
        paint.lineTo(x, foot - size * 0.42 - 2 * edge)
        paint.lineTo(x + half, foot)
        paint.fill()
      }
    })
  }
  function bush(paint, x, y, size, color) {
    paste(paint, (edge, crown) => {
      for (const [aside, part] of [[-0.36, 0.26], [0, 0.36], [0.36, 0.24]]) {
        paint.fillStyle = crown || color
        paint.beginPath()
        paint.arc(x + size * aside, y, size * part + edge, Math.PI, 0)
        paint.fill()
      }
    })
  }
  function flower(paint, x, y, color) {
    for (let i = 0; i < 5; ++i) disc(paint, x + 6 * Math.cos(i * 1.257), y + 6 * Math.sin(i * 1.257), 5, color)
    disc(paint, x, y, 4, Theme.gold.top)
  }

  onPaint: {
    const paint = getContext("2d")
    paint.reset()
    const ground = paint.createLinearGradient(0, horizon, 0, height)
    ground.addColorStop(0, roadAt ? look.grass : look.far)
    ground.addColorStop(1, roadAt ? look.grassTo : look.grass)
    trace(paint, edgeAt, 0, width)
    paint.lineTo(width + 24, height)
    paint.lineTo(0, height)
    paint.fillStyle = ground
    paint.fill()
    trace(paint, edgeAt, 0, width)
    paint.lineWidth = cut
    paint.strokeStyle = Theme.paper
    paint.stroke()
    if (!roadAt) return

    // What grows behind the road comes before it, and before what grows nearer.
    for (let i = 0, x = 40; x < width; ++i, x += 90 + 110 * chance(i)) {
      const y = edgeAt(x) + 18 + 26 * chance(i + 50), size = 84 + 60 * chance(i + 90)
      if (chance(i + 7) < 0.25) bush(paint, x, y, size * 0.7, Qt.darker(look.grass, 1.12))
      else (chance(i + 3) < look.firs ? fir : tree)(paint, x, y, size, leaf)
    }

    paint.lineCap = "round"
    paint.lineJoin = "round"
    for (const [wide, down, color] of [[78, 7, Theme.shade], [78, 0, Theme.paper], [64, 0, look.road]]) {
      trace(paint, x => roadAt(x) + down, -60, width + 60)
      paint.lineWidth = wide
      paint.strokeStyle = color
      paint.stroke()
    }

    const free = y => y < height - 20
    for (let i = 0, x = 20; x < width; ++i, x += 60 + 90 * chance(i + 200)) {
      const y = roadAt(x) + 96 + 60 * chance(i + 300)
      if (free(y)) flower(paint, x, y, chance(i + 400) < 0.5 ? Theme.paper : look.petal)
    }
    for (let i = 0, x = 120; x < width; ++i, x += 330 + 260 * chance(i + 500)) bush(paint, x, height, 110 + 50 * chance(i + 600), Qt.darker(look.grassTo, 1.08))
  }
}
