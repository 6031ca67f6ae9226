/*
 * Puts meshes filled by code into the Qt Quick scene. `MeshView` is the handle that other code
 * holds; it finds the `MeshItem` behind it and turns coordinates that grow upwards into Qt's,
 * which grow downwards. The item keeps picture, look and fill, and a change of them asks for an
 * update, upon which `updatePaintNode` fills a mesh and hands it to `DrawMesh`. The item's
 * transform origin serves as the root throughout.
 */
#include "engine/mesh.h"

#include <QQuickWindow>

#include <private/qquickanchors_p.h>
#include <private/qquickitem_p.h>

#include "base/loop.h"
#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/mesh.h"
#include "engine/qt/mesh_node.h"

QPointF RootOf(QQuickItem* item) {
  if (!qobject_cast<MeshItem*>(item)) return {};
  // Measured from the item's centre, as anchors are. A size of 40 by 40 with its origin at (10,
  // 30) gives (-10, 10).
  return item->transformOriginPoint() - QRectF({0, 0}, item->size()).center();
}

namespace {

/// Puts the root of an item on that of its parent.
void Anchor(QQuickItem* item) {
  auto* parent = item->parentItem();
  auto* anchors = QQuickItemPrivate::get(item)->anchors();
  // The old anchor goes first, so an item without a parent keeps none.
  anchors->resetCenterIn();
  if (!parent) return;
  auto way = RootOf(parent) - RootOf(item);
  anchors->setAlignWhenCentered(false);
  anchors->setHorizontalCenterOffset(way.x());
  anchors->setVerticalCenterOffset(way.y());
  anchors->setCenterIn(parent);
}

bool IsLayer(QQuickItem* item) {
  auto& extra = QQuickItemPrivate::get(item)->extra;
  return extra.isAllocated() && extra->layer && extra->layer->enabled();
}

}  // namespace

MeshItem::MeshItem(QQuickItem* parent) : QQuickItem(parent) { setFlag(ItemHasContents); }

Task<bool> MeshItem::SetPicture(std::string key) {
  // Both lambdas capture nothing and take all they need as parameters, because a coroutine's frame
  // does not keep the captures of its lambda alive.
  auto load = [](MeshItem* item, std::string key) -> Task<> {
    item->picture = key.empty() ? nullptr : co_await Pictures::Load(std::move(key), item);
    item->update();
  };
  auto loadLate = [](MeshItem* item, std::string key) -> Task<> {
    item->picture = co_await Pictures::LoadLate(*item, std::move(key));
    item->update();
  };
  // The item may be destroyed during the wait. The pointer is null then, and no member may be
  // touched.
  QPointer alive = this;
  co_await loading.Run([&] { return load(this, key); });
  if (!alive) co_return false;
  // `key` is still whole here, since the first load got a copy. This load is not awaited, so the
  // caller has its answer without it.
  if (!picture) loading.Run([&] { return loadLate(this, std::move(key)); }).Forget();
  co_return picture != nullptr;
}

void MeshItem::SetLook(const MeshLook& next) {
  if (next == look) return;
  look = next;
  update();
}

QSGNode* MeshItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
  if (!isVisible()) return old;  // who fills it may be gone already
  static Mesh mesh;              // its memory serves all
  mesh.Clear();
  if (picture && fill) fill(mesh);
  if (!mesh.Triangles.empty()) return DrawMesh(old, *window(), {mesh, transformOriginPoint(), picture, look});
  // Without triangles or a picture the node goes, and null tells the scene graph so.
  delete old;
  return nullptr;
}

void MeshItem::SetExtent(QRectF extent) {
  setTransformOriginPoint(-extent.topLeft());
  setSize(extent.size());
  // `Anchor` reads both origin and size, so it comes after they are set.
  Anchor(this);
  Watch();
}

void MeshItem::itemChange(ItemChange change, const ItemChangeData& data) {
  if (change == ItemVisibleHasChanged) {
    Watch();
    update();
  }
  if (change == ItemParentHasChanged) Anchor(this);
  QQuickItem::itemChange(change, data);
}

void MeshItem::Watch() {
  // The old subscription ends first, so that repeated calls do not pile up.
  watching.Dispose();
  if (!isVisible() || size().isEmpty()) return;
  watching += Loop::Main().Every(Phase::Layout, [this] { FadeAsOne(); });
}

void MeshItem::FadeAsOne() {
  if (QQuickWindow::sceneGraphBackend() == "software") return;  // it is one picture there anyway
  double seen = opacity();
  // Stops at the nearest layer above, which is faded as a whole already. An own opacity of 1 below
  // a parent of 0.5 gives 0.5, so this item needs a layer; at exactly 0 or 1 it needs none.
  for (auto* item = parentItem(); item && !IsLayer(item); item = item->parentItem()) seen *= item->opacity();
  auto* layer = QQuickItemPrivate::get(this)->layer();
  bool fades = seen > 0 && seen < 1;
  if (fades == layer->enabled()) return;
  auto onScreen = mapRectToScene(QRectF({0, 0}, size())).size() * window()->effectiveDevicePixelRatio();
  // In device pixels, so the layer is as sharp as the screen, but at most 4096 each way.
  layer->setSize(onScreen.boundedTo({4096, 4096}).toSize());
  layer->setSmooth(true);
  layer->setEnabled(fades);
}

namespace {

// Null when the element's item is no `MeshItem`. The methods that ask here then do nothing or
// return false or zeros.
MeshItem* Shown(const Element& element) { return qobject_cast<MeshItem*>(ItemOf(element)); }

}  // namespace

MeshView::MeshView(const Element& element) : Element(Shown(element) ? element : Element()) {}

MeshView MeshView::Make(const Element& parent, bool active) {
  auto* item = new MeshItem;
  // Keeps the QML engine's garbage collector from deleting it.
  QQmlEngine::setObjectOwnership(item, QQmlEngine::CppOwnership);
  item->setVisible(active);
  MeshView view(ElementOf(item));
  view.SetParent(parent);
  return view;
}

void MeshView::Take(const Element& child) const {
  child.SetParent(*this);
  // Comes after `SetParent`, because the offset is worked out from the new parent. An item that is
  // no mesh has its centre put on the root.
  if (auto* item = ItemOf(child)) Anchor(item);
}
void MeshView::SetFill(Fill fill) const {
  if (auto* item = Shown(*this)) item->fill = std::move(fill);
  Redraw();
}
void MeshView::Redraw() const {
  if (auto* item = Shown(*this)) item->update();
}
Task<bool> MeshView::SetPicture(std::string key) const {
  auto* item = Shown(*this);
  co_return item ? co_await item->SetPicture(std::move(key)) : false;
}
Vec2 MeshView::PictureSize() const {
  auto* item = Shown(*this);
  auto size = item ? QSizeF(item->PictureSize()) : QSizeF(0, 0);
  return {size.width(), size.height()};
}
void MeshView::SetLook(const MeshLook& look) const {
  if (auto* item = Shown(*this)) item->SetLook(look);
}
void MeshView::SetExtent(Rect extent) const {
  // Qt wants the top edge: Y -10 with a height of 40 becomes a top of -30, which puts the root 30
  // below the item's upper edge.
  if (auto* item = Shown(*this)) item->SetExtent({extent.X, -extent.Y - extent.Height, extent.Width, extent.Height});
}

Vec2 MeshView::ToCanvas(Vec2 point) const {
  auto* item = Shown(*this);
  if (!item) return {};
  auto* canvas = ItemOf(Engine::Main().Canvas());
  auto at = item->mapToItem(canvas, item->transformOriginPoint() + QPointF(point.X, -point.Y));
  // The canvas counts from its bottom: at a height of 1080, Qt's 200 becomes 880.
  return {at.x(), canvas->height() - at.y()};
}
Vec2 MeshView::FromCanvas(Vec2 point) const {
  auto* item = Shown(*this);
  if (!item) return {};
  auto* canvas = ItemOf(Engine::Main().Canvas());
  auto at = item->mapFromItem(canvas, {point.X, canvas->height() - point.Y}) - item->transformOriginPoint();
  return {at.x(), -at.y()};
}
