import QtQuick

// One thing that may be higher than its place: long texts, forms.
Flickable {
  id: scroll
  default property alias content: inside.data
  property alias paper: around.paper
  clip: true
  contentHeight: inside.childrenRect.height
  boundsBehavior: Flickable.DragOverBounds
  Item { id: inside; width: scroll.width - Theme.gapL; height: childrenRect.height }
  Scrolls { id: around; view: scroll; count: 1 }
}
