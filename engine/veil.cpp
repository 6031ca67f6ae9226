/*
 * Tells whether an item lies behind a veil: a VeilItem that is visible, not wholly transparent,
 * and painted later. Veils list themselves while they live, and none counts while the player is
 * here.
 */
#include "engine/qt/veil.h"

#include <algorithm>
#include <vector>

#include <private/qquickitem_p.h>

#include "engine/engine.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/player_presence.h"

namespace {

std::vector<VeilItem*> veils;

// Climbs to the nearest common ancestor and compares the two branches below it in paint order.
// Items without one, or an item that contains the other, give false.
bool IsPaintedBefore(const QQuickItem* item, const QQuickItem* other) {
  auto* stage = item->parentItem();
  while (stage && !stage->isAncestorOf(other)) stage = std::exchange(item, stage)->parentItem();
  if (!stage) return false;
  while (other->parentItem() != stage) other = other->parentItem();
  auto order = QQuickItemPrivate::get(stage)->paintOrderChildItems();
  return order.indexOf(item) < order.indexOf(other);
}

}  // namespace

VeilItem::VeilItem(QQuickItem* parent) : QQuickItem(parent) { veils.push_back(this); }
VeilItem::~VeilItem() { std::erase(veils, this); }

bool RestsBehindVeil(const QQuickItem* item) {
  if (EngineParts::Player(Engine::Main()).IsHere()) return false;
  return std::ranges::any_of(veils, [item](VeilItem* veil) {
    return veil->isVisible() && veil->opacity() > 0 && IsPaintedBefore(item, veil);
  });
}
