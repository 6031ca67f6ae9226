#include "tests/templates/seen.h"

#include <private/qmetaobject_p.h>
#include <private/qobject_p.h>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/touch.h"

QQuickItem* Canvas() { return ItemOf(Engine::Main().Canvas()); }

QRectF SeenPartOf(QQuickItem* item) { return SeenPartOf(item, item->boundingRect()); }

QRectF SeenPartOf(QQuickItem* item, const QRectF& part) {
  auto seen = item->mapRectToItem(Canvas(), part);
  for (auto* around = item->parentItem(); around && around != Canvas(); around = around->parentItem()) {
    if (around->clip()) seen &= around->mapRectToItem(Canvas(), around->boundingRect());
  }
  return seen;
}

bool IsSeen(QQuickItem* item) {
  for (; item && item != Canvas(); item = item->parentItem()) {
    if (item->opacity() < 0.01 || IsCulled(item)) return false;
  }
  return true;
}

std::string NameOf(QQuickItem* item) {
  if (!item->objectName().isEmpty()) return "\"" + item->objectName().toStdString() + "\"";
  for (auto* property : {"text", "icon"}) {
    auto text = item->property(property).toString().toStdString();
    if (!text.empty()) return "\"" + text + "\"";
  }
  return item->metaObject()->className();
}

bool IsPressable(QQuickItem* item) {
  auto* touch = qobject_cast<TouchItem*>(item);
  if (!touch || !touch->interactable || !touch->isEnabled()) return false;
  static const int clicked = TouchItem::staticMetaObject.indexOfSignal("clicked()");
  return touch->IsBound() || QObjectPrivate::get(touch)->isSignalConnected(
                                 QMetaObjectPrivate::signalIndex(TouchItem::staticMetaObject.method(clicked)));
}

bool FillsScreen(QQuickItem* item) {
  auto place = item->mapRectToItem(Canvas(), item->boundingRect()).adjusted(-1, -1, 1, 1);
  return place.contains(Canvas()->boundingRect());
}
