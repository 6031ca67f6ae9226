#include "engine/sight.h"

#include <charconv>

#include <private/qquickitem_p.h>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/hit_test.h"
#include "engine/qt/touch.h"

namespace {

/// Passes over as many as are to be skipped.
QQuickItem* Named(QQuickItem* item, const QString& name, int& skip) {
  if (!item->isVisible() || QQuickItemPrivate::get(item)->culled) return nullptr;
  if (item->objectName() == name && skip-- == 0) return item;
  for (auto* child : ChildrenOf(item)) {
    if (auto* found = Named(child, name, skip)) return found;
  }
  return nullptr;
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
