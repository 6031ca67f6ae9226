/*
 * Lets an item's content be drawn elsewhere in the tree: the owner keeps its place in the layout,
 * while a second item, which holds the content, hangs under a layer or under the item that has all
 * layers. `Follow` carries the owner's position, opacity, visibility and enabled state across.
 * `ParentOf` and `ChildrenOf` show the tree as if nothing had been moved.
 */
#include "engine/qt/raised.h"

#include <private/qquickitem_p.h>

#include "base/loop.h"
#include "engine/qt/element_body.h"

namespace {

class LiftedItem : public QQuickItem {
 public:
  // As a QObject it stays with the owner and goes with it; `Follow` changes only the parent it is
  // drawn under.
  explicit LiftedItem(RaisedItem* owner) : QQuickItem(owner), owner(owner) {}
  RaisedItem* const owner;
};

bool HoldsLayers(const QQuickItem* item) { return item->objectName() == "layers" || item->objectName() == "canvas"; }

/// The item in which the layers stand.
QQuickItem* StageAbove(QQuickItem* item) {
  while (item && !HoldsLayers(item)) item = item->parentItem();
  return item;
}

/// What stands in a layer, such as a window.
QQuickItem* ViewAround(QQuickItem* item) {
  // Stops two steps below the holder: with layers > popup > window > row, the row gives the
  // window.
  while (item->parentItem() && item->parentItem()->parentItem() && !HoldsLayers(item->parentItem()->parentItem())) {
    item = item->parentItem();
  }
  return item;
}

}  // namespace

RaisedItem::RaisedItem(QQuickItem* parent)
    : QQuickItem(parent), lifted(new LiftedItem(this)), place(new ComputedTransform(lifted)) {
  auto transforms = lifted->transform();
  transforms.append(&transforms, place);
}

QQuickItem* ParentOf(QQuickItem* item) {
  auto* lifted = dynamic_cast<LiftedItem*>(item);
  return lifted ? lifted->owner : item->parentItem();
}

QList<QQuickItem*> ChildrenOf(QQuickItem* item) {
  auto children = item->childItems();
  // A lifted item is listed under its owner alone, or a walk would meet it twice.
  children.removeIf([](QQuickItem* child) { return dynamic_cast<LiftedItem*>(child) != nullptr; });
  if (auto* raised = qobject_cast<RaisedItem*>(item)) children << raised->lifted;
  return children;
}

void RaisedItem::SetOrder(double order) {
  if (order == Order()) return;
  lifted->setZ(order);
  emit orderChanged();
}

QQmlListProperty<QObject> RaisedItem::Content() { return QQuickItemPrivate::get(lifted)->data(); }

void RaisedItem::itemChange(ItemChange change, const ItemChangeData& data) {
  if (change == ItemVisibleHasChanged || change == ItemParentHasChanged || change == ItemSceneChange) {
    frames.Dispose();
    // What moves or fades the owner is often far above it, so every frame looks anew.
    if (isVisible()) frames += Loop::Main().Every(Phase::End, [this] { polish(); });
    Follow();
  }
  QQuickItem::itemChange(change, data);
}

void RaisedItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  lifted->setSize(now.size());
}

void RaisedItem::Follow() {
  // With order 0 it stands just above its own view, in the same layer; any other order puts it
  // beside the layers themselves, sorted by z.
  auto* view = Order() ? nullptr : ViewAround(this);
  auto* stage = view ? view->parentItem() : StageAbove(this);
  bool isShown = stage && isVisible() && !IsCulled(this);
  lifted->setVisible(isShown);
  if (!isShown) return;
  double opacity = 1;
  // The stage's own opacity is left out, since it reaches its children anyway.
  for (auto* item = static_cast<QQuickItem*>(this); item != stage; item = item->parentItem())
    opacity *= item->opacity();
  bool isNew = lifted->parentItem() != stage;
  lifted->setParentItem(stage);
  auto siblings = stage->childItems();
  // Moved only when new or beneath the view, so that lifted items already above it keep their
  // order.
  if (view && (isNew || siblings.indexOf(lifted) < siblings.indexOf(view))) lifted->stackAfter(view);
  lifted->setOpacity(opacity);
  lifted->setEnabled(isEnabled());
  place->Set(QMatrix4x4(itemTransform(stage, nullptr)));
}
