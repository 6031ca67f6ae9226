#include "engine/drawing.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <private/qquickitem_p.h>
#include <private/qquickwindow_p.h>

#include "engine/engine.h"
#include "engine/qt/engine_parts.h"

bool HasChanged(QQuickWindow& window) {
  auto& drawn = *QQuickWindowPrivate::get(&window);
  if (!drawn.itemsToPolish.isEmpty() || !drawn.cleanupNodeList.isEmpty()) return true;
  for (auto* item = drawn.dirtyItemList; item;) {
    auto& changed = *QQuickItemPrivate::get(item);
    if (item->isVisible() || changed.dirtyAttributes & QQuickItemPrivate::Visible) return true;
    item = changed.nextDirtyItem;
  }
  return false;
}

bool DrawChanges() {
  constexpr int Lost = 5000;  // milliseconds
  auto& window = EngineParts::Window(Engine::Main());
  window.show();
  if (!HasChanged(window)) return false;
  bool isDrawn = false;
  QObject context;
  QObject::connect(&window, &QQuickWindow::frameSwapped, &context, [&] { isDrawn = true; }, Qt::DirectConnection);
  window.update();
  QElapsedTimer waited;
  waited.start();
  while (!isDrawn && !waited.hasExpired(Lost)) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 10);
  return true;
}
