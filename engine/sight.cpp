/*
 * Answers what can be seen and touched on the canvas: which item a path of names leads to, what a
 * touch on a part would press, and where something can lie without covering words or buttons. The
 * helpers walk down the tree through `ChildrenOf`, so raised content is met under its owner, and
 * they leave a branch as soon as its top is hidden or culled.
 */
#include "engine/sight.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <vector>

#include <private/qquickitem_p.h>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/hit_test.h"
#include "engine/qt/label.h"
#include "engine/qt/touch.h"

namespace {

/// Passes over as many as are to be skipped.
QQuickItem* Named(QQuickItem* item, const QString& name, int& skip) {
  if (!item->isVisible() || QQuickItemPrivate::get(item)->culled) return nullptr;
  // `skip` is shared by the whole walk and falls only at a match: from 2 it passes two items and
  // takes the third, parents before their children.
  if (item->objectName() == name && skip-- == 0) return item;
  for (auto* child : ChildrenOf(item)) {
    if (auto* found = Named(child, name, skip)) return found;
  }
  return nullptr;
}

/// Where a label has its letters.
QRectF PlaceOf(const LabelItem& label) {
  auto box = label.boundingRect();
  // For a box 100 wide and letters 40 wide, 60 are free: centred text starts at 30, and text that
  // is neither left nor centred at 60.
  double width = std::min(label.Layout().Size().width(), box.width()), free = box.width() - width;
  auto align = label.property("align").toInt();
  double before = align == LabelItem::Left ? 0 : align == LabelItem::Center ? free / 2 : free;
  return {box.x() + before, box.y(), width, box.height()};
}

/// What is to be read or touched within a strip across the canvas. What reaches across all of it, as a room does, is
/// neither. In a window that is scaled it may miss the edge by a hair.
void Collect(QQuickItem* item, QRectF strip, const QQuickItem* without, std::vector<QRectF>& places) {
  if (item == without || !item->isVisible() || item->opacity() == 0 || IsCulled(item)) return;
  auto* canvas = ItemOf(Engine::Main().Canvas());
  // `strip` is a copy, so a clipping item narrows it for itself and what is in it, not for its
  // siblings. What is scrolled out of the clip drops out.
  if (item->clip()) strip &= item->mapRectToItem(canvas, item->boundingRect());
  if (strip.isEmpty()) return;
  auto* label = qobject_cast<LabelItem*>(item);
  auto* button = qobject_cast<TouchItem*>(item);
  if ((label && label->Length()) || (button && button->Answers()) || item->property("isWords").toBool()) {
    auto place = item->mapRectToItem(canvas, label ? PlaceOf(*label) : item->boundingRect());
    if (place.intersects(strip) && place.width() < canvas->width() - 1) places.push_back(place);
  }
  for (auto* child : ChildrenOf(item)) Collect(child, strip, without, places);
}

/// Of a part, in its own units. What stands in a button belongs to it.
double PressableArea(QQuickItem* item, const QQuickItem* part) {
  if (!item->isVisible() || !item->isEnabled() || IsCulled(item)) return 0;
  auto* button = qobject_cast<TouchItem*>(item);
  if (button && button->Answers()) {
    auto place = item->mapRectToItem(part, item->boundingRect()) & part->boundingRect();
    return place.width() * place.height();
  }
  double area = 0;
  for (auto* child : ChildrenOf(item)) area += PressableArea(child, part);
  return area;
}

}  // namespace

Element FindInSight(Element below, std::string_view path) {
  while (below && !path.empty()) {
    auto slash = path.find('/');
    auto name = path.substr(0, slash);
    path = slash == path.npos ? "" : path.substr(slash + 1);
    int skip = 0;
    if (auto hash = name.find('#'); hash != name.npos) {
      std::from_chars(name.data() + hash + 1, name.data() + name.size(), skip);
      name = name.substr(0, hash);
    }
    below = ElementOf(Named(ItemOf(below), QString::fromUtf8(name.data(), static_cast<qsizetype>(name.size())), skip));
  }
  return below;
}

bool IsWithin(Element item, const Element& around) {
  while (item && !(item == around)) item = item.Parent();
  return bool(item);
}

Button PressableOn(const Element& part, const Element& view) {
  auto& canvas = Engine::Main().Canvas();
  if (!part || !view || !Rect{0, 0, canvas.Size().X, canvas.Size().Y}.Contains(part.OnCanvas().Center())) return {};
  return Button(ElementOf(PressableOn(ItemOf(part), ItemOf(view))));
}

double PressableShareOf(const Element& part) {
  auto* item = ItemOf(part);
  if (!item || item->width() * item->height() <= 0) return 0;
  return PressableArea(item, item) / (item->width() * item->height());
}

Rect FreePlaceFor(const Element& item, const Element& view) {
  constexpr double Gap = 16;
  auto own = item.OnCanvas();
  double end = Engine::Main().Canvas().Size().X, height = Engine::Main().Canvas().Size().Y;
  std::vector<QRectF> places;
  // An element's `Y` counts from the bottom and Qt's from the top: on a canvas 1000 high, an item
  // 50 high at 100 gives a strip that starts at 850. The item's parent is left out with all that
  // is in it, so the item is not in its own way.
  Collect(ItemOf(view), {0, height - own.Y - own.Height, end, own.Height}, ItemOf(item)->parentItem(), places);
  // An empty place at the right edge, so that the loop also tries the room behind the last real
  // one.
  places.emplace_back(end, 0, 0, 0);
  std::ranges::sort(places, {}, &QRectF::left);

  Rect best{0, own.Y, 0, own.Height};
  // No place is wider than the item, so gaps with enough room tie, and the one nearest to the
  // middle wins.
  auto isBetter = [&, middle = end / 2](const Rect& place) {
    if (place.Width != best.Width) return place.Width > best.Width;
    return std::abs(place.Center().X - middle) < std::abs(best.Center().X - middle);
  };
  double left = 0;
  for (auto& next : places) {
    // On a canvas 1000 wide with places at 0 to 300 and 700 to 800, an item 200 wide gets 400 to
    // 600; behind 800 only 168 would be left.
    double right = next.left() - Gap, width = std::min(own.Width, right - left - Gap);
    if (width > 0) {
      Rect place{Bounded((end - width) / 2, left + Gap, right - width), own.Y, width, own.Height};
      if (isBetter(place)) best = place;
    }
    // Places may overlap or lie within one another, so the edge must not go back.
    left = std::max(left, next.right());
  }
  return best;
}
