/*
 * Counts the canvas and the items below it that have contents; a hidden, fully transparent or
 * culled item drops out with everything in it.
 */
#include "engine/rendering.h"

#include <QQuickItem>

#include "engine/engine.h"
#include "engine/qt/element_body.h"

namespace {

int CountDrawn(const QQuickItem& item) {
  if (!item.isVisible() || item.opacity() <= 0 || IsCulled(&item)) return 0;
  int drawn = item.flags() & QQuickItem::ItemHasContents ? 1 : 0;
  for (auto* child : item.childItems()) drawn += CountDrawn(*child);
  return drawn;
}

}  // namespace

int DrawnItems() { return CountDrawn(*ItemOf(Engine::Main().Canvas())); }
