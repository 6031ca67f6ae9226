import QtQuick

// One thing that may be higher than its place: long texts, forms.
Scrolls {
  id: scroll
  default property alias content: inside.data
  property alias contentY: page.contentY
  view: page

  Flickable {
    id: page
    x: Theme.gapL
    width: scroll.width
    height: scroll.height
    contentHeight: inside.childrenRect.height
    interactive: scroll.overflows
    boundsBehavior: Flickable.DragOverBounds
    Item { id: inside; width: page.width; height: childrenRect.height }
  }
}
