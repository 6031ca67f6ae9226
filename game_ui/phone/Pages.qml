import QtQuick
import "../kit"

// Pages of the phone that lie on each other: going on brings the next from the right, going back takes it away again.
//
//   Pages { current: vm.Current; List { … } List { … } }
Item {
  id: pages
  property int current
  default property alias content: inside.data
  clip: true

  Item {
    id: inside
    x: Theme.gapL
    width: pages.width - 2 * Theme.gapL
    height: pages.height
    onChildrenChanged: pages.place()
  }
  Component.onCompleted: place()
  onCurrentChanged: move()

  function leftOf(i) { return i === current ? 0 : i < current ? -0.3 * pages.width : pages.width }
  function place() {
    for (let i = 0; i < inside.children.length; ++i) {
      let page = inside.children[i]
      page.width = Qt.binding(() => inside.width)
      page.height = Qt.binding(() => inside.height)
      page.x = leftOf(i)
      page.opacity = 1
      page.visible = i === current
    }
  }
  property int before: 0
  function move() {
    let all = inside.children
    for (let i = 0; i < all.length; ++i) if (i !== current && i !== before) all[i].visible = false
    let next = all[current], last = all[before]
    if (!next || !last || next === last) return place()
    let forward = current > before
    next.visible = true
    coming.target = next
    coming.from = forward ? pages.width : -0.3 * pages.width
    going.target = last
    going.to = forward ? -0.3 * pages.width : pages.width
    before = current
    turning.restart()
  }
  ParallelAnimation {
    id: turning
    NumberAnimation { id: coming; property: "x"; to: 0; duration: Theme.calm; easing.type: Theme.settle }
    NumberAnimation { id: going; property: "x"; duration: Theme.calm; easing.type: Theme.settle }
    NumberAnimation { target: coming.target; property: "opacity"; from: 0; to: 1; duration: Theme.calm }
    NumberAnimation { target: going.target; property: "opacity"; to: 0; duration: Theme.brisk }
    onFinished: pages.place()
  }
}
