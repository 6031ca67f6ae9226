/*
 * Tells from Qt's private lists whether the window needs a new frame, and draws one on demand.
 * HasChanged and ChangedItems walk the changed items through NextSeen, and DrawChanges asks
 * HasChanged before it waits for a frame. Qt may alter these internals in any version.
 */
#include "engine/drawing.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <algorithm>

#include <private/qquickitem_p.h>
#include <private/qquickwindow_p.h>

#include "engine/engine.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/veil.h"

namespace {

/// From this one on, the first of Qt's changed items that looks different. There are hidden ones, too.
QQuickItem* NextSeen(QQuickItem* item) {
  while (item) {
    auto& changed = *QQuickItemPrivate::get(item);
    // An item that has just been hidden still counts, since it has to vanish from the picture.
    bool isSeen = item->isVisible() || changed.dirtyAttributes & QQuickItemPrivate::Visible;
    if (isSeen && !RestsBehindVeil(item)) break;
    item = changed.nextDirtyItem;
  }
  return item;
}

/// "Organization/party/slot/Frame": what has a name, and at the end what the item is.
std::string PathOf(const QQuickItem* item) {
  // QML adds a suffix to class names: "Frame_QMLTYPE_12" becomes "Frame". A name without one stays
  // whole.
  std::string kind = item->metaObject()->className(), path = kind.substr(0, kind.find("_QML"));
  for (; item && item->objectName() != "layers"; item = item->parentItem()) {
    if (!item->objectName().isEmpty()) path.insert(0, item->objectName().toStdString() + "/");
  }
  return path;
}

}  // namespace

bool HasChanged(QQuickWindow& window) {
  auto& drawn = *QQuickWindowPrivate::get(&window);
  // Removed items may leave nothing but nodes to clean up, so that list counts too.
  return !std::ranges::all_of(drawn.itemsToPolish, RestsBehindVeil) || !drawn.cleanupNodeList.isEmpty() ||
         NextSeen(drawn.dirtyItemList);
}

std::vector<std::string> ChangedItems() {
  std::vector<std::string> all;
  // Drawing empties this list, so it tells something only before DrawChanges.
  auto* item = NextSeen(QQuickWindowPrivate::get(&EngineParts::Window(Engine::Main()))->dirtyItemList);
  for (; item; item = NextSeen(QQuickItemPrivate::get(item)->nextDirtyItem)) all.push_back(PathOf(item));
  return all;
}

bool DrawChanges() {
  constexpr int Lost = 5000;  // milliseconds
  auto& window = EngineParts::Window(Engine::Main());
  window.show();
  if (!HasChanged(window)) return false;
  bool isDrawn = false;
  // It ends the connection on return, before isDrawn goes, so no later frame writes to it.
  QObject context;
  QObject::connect(&window, &QQuickWindow::frameSwapped, &context, [&] { isDrawn = true; }, Qt::DirectConnection);
  window.update();
  QElapsedTimer waited;
  waited.start();
  while (!isDrawn && !waited.hasExpired(Lost)) QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 10);
  return true;
}
