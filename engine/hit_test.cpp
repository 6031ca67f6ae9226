#include "engine/qt/hit_test.h"

#include <private/qquickitem_p.h>

#include "engine/qt/touch.h"

namespace {

/// From the front to the back, until an item is found. Hidden and disabled ones are passed over with all in them, and so
/// are the rows that a list keeps for later.
template <class Enter, class Find>
QQuickItem* FindFromFront(QQuickItem* item, const Enter& enter, const Find& isFound) {
  auto* inner = QQuickItemPrivate::get(item);
  if (!item->isVisible() || !item->isEnabled() || inner->culled || !enter(item)) return nullptr;
  auto children = inner->paintOrderChildItems();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (auto* found = FindFromFront(*child, enter, isFound)) return found;
  }
  return isFound(item) ? item : nullptr;
}

/// Of a long text, some may be out of sight.
QPointF MiddleInSight(const QQuickItem* item) {
  auto place = item->mapRectToScene(item->boundingRect());
  for (auto* around = item->parentItem(); around; around = around->parentItem()) {
    if (around->clip()) place &= around->mapRectToScene(around->boundingRect());
  }
  return place.center();
}

}  // namespace

QQuickItem* TopmostAt(QQuickItem* canvas, QPointF scene) {
  auto holds = [&](QQuickItem* item) { return item->contains(item->mapFromScene(scene)); };
  return FindFromFront(
      canvas, [&](QQuickItem* item) { return !item->clip() || holds(item); },
      [&](QQuickItem* item) { return item->acceptedMouseButtons() & Qt::LeftButton && holds(item); });
}

bool IsFreeField(QQuickItem* item, QQuickItem* canvas) {
  if (!item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod) || !item->isVisible()) return false;
  auto* top = TopmostAt(canvas, MiddleInSight(item));
  return top && (item->isAncestorOf(top) ||
                 top->parentItem()->isAncestorOf(item));  // what leads into it lies on it, or around it
}

bool HasFieldOn(QQuickItem* canvas) {
  return FindFromFront(
      canvas, [](QQuickItem*) { return true; }, [&](QQuickItem* item) { return IsFreeField(item, canvas); });
}

TouchItem* PressableOn(QQuickItem* part, QQuickItem* view) {
  auto pressedOn = [view](QQuickItem* item) -> TouchItem* {
    auto* top = qobject_cast<TouchItem*>(TopmostAt(view, item->mapToScene(item->boundingRect().center())));
    return top && top->Answers() ? top : nullptr;
  };
  if (auto* button = pressedOn(part)) return button;
  auto isFree = [&](QQuickItem* item) { return qobject_cast<TouchItem*>(item) && pressedOn(item) == item; };
  return static_cast<TouchItem*>(FindFromFront(part, [](QQuickItem*) { return true; }, isFree));
}

TouchItem* WayBackOn(QQuickItem* canvas) {
  auto isFree = [&](QQuickItem* item) {
    auto* button = qobject_cast<TouchItem*>(item);
    return button && button->isWayBack && TopmostAt(canvas, item->mapToScene(item->boundingRect().center())) == item;
  };
  return static_cast<TouchItem*>(FindFromFront(canvas, [](QQuickItem*) { return true; }, isFree));
}
