#include "tests/templates/crowding.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>
#include <private/qqmlcontextdata_p.h>
#include <private/qqmldata_p.h>
#include <private/qquickflickable_p.h>

#include "engine/qt/element_body.h"
#include "engine/qt/label.h"
#include "engine/qt/touch.h"
#include "tests/templates/seen.h"

namespace {

/// "RewardCell.qml:24": where the template names it that shows it.
std::string LineOf(QQuickItem* item) {
  auto* data = QQmlData::get(item);
  if (!data || !data->outerContext) return "";
  return fmt::format("{}:{}", data->outerContext->url().fileName().toStdString(), data->lineNumber);
}

bool IsRow(QQuickItem* item) { return item->inherits("QQuickBasePositioner"); }

/// What a label, or a row of things, really fills of its place.
QRectF InkOf(QQuickItem* item) {
  if (IsRow(item)) {
    QRectF filled;
    for (auto* thing : item->childItems()) {
      if (thing->isVisible()) filled |= thing->mapRectToItem(item, thing->boundingRect());
    }
    return filled;
  }
  auto box = item->boundingRect();
  auto* label = qobject_cast<LabelItem*>(item);
  if (!label) return box;
  auto size = label->Layout().Size();
  if (label->property("overflow").toInt() != LabelItem::Overflow) size = size.boundedTo(box.size());
  auto start = [](int align, double room) {
    bool isFirst = align == LabelItem::Left || align == LabelItem::Top;
    return isFirst ? 0 : align == LabelItem::Center ? room / 2 : room;
  };
  return {box.x() + start(label->property("align").toInt(), box.width() - size.width()),
          box.y() + start(label->property("verticalAlign").toInt(), box.height() - size.height()), size.width(),
          size.height()};
}

bool IsDrawn(QQuickItem* item) {
  if (auto color = item->property("color"); color.isValid() && color.value<QColor>().alpha() < 20) return false;
  return item->flags() & QQuickItem::ItemHasContents;
}

/// Soft edges and bars, where more follows.
bool IsOfScrolls(const std::string& line) { return line.starts_with("Scrolls.qml"); }

/// What lies over all of something covers whatever stands there: what is sold out, what is locked.
bool IsVeil(QQuickItem* above, QQuickItem* below) {
  auto* whole = above->parentItem();
  return whole && above->width() >= whole->width() && above->height() >= whole->height() && whole->isAncestorOf(below);
}

bool CanBeScrolledFree(QQuickItem* below, QQuickItem* above) {
  for (auto* around = below->parentItem(); around; around = around->parentItem()) {
    auto* list = qobject_cast<QQuickFlickable*>(around);
    if (list && !list->isAncestorOf(above)) return list->isInteractive();
  }
  return false;
}

class Look {
 public:
  explicit Look(QQuickItem* view) {
    Walk(view);
    for (std::size_t i = 0; i < all.size(); ++i) {
      if (all[i].isText || all[i].isButton) FindCovers(i);
    }
  }
  Crowding Found;

 private:
  struct Thing {
    QQuickItem* item;
    QRectF place;     // on the canvas, as far as it is seen
    std::size_t end;  // of those within it, in the order in which they are painted
    bool isText, isButton, isDrawn;
  };

  void Walk(QQuickItem* item, double opacity = 1) {
    constexpr double Half = 0.6;  // where one thing fades into another, only one of them counts
    opacity *= item->opacity();
    if (!item->isVisible() || opacity < Half || IsCulled(item)) return;
    auto index = all.size();
    auto place = SeenPartOf(item) & item->mapRectToItem(Canvas(), InkOf(item));
    bool isText = qobject_cast<LabelItem*>(item) && !item->property("text").toString().isEmpty();
    all.push_back(
        {item, place, 0, isText, IsPressable(item), IsDrawn(item) && (isText || !qobject_cast<LabelItem*>(item))});
    if (all[index].isDrawn || all[index].isButton || IsRow(item)) CompareWithParent(item);
    auto within = ChildrenOf(item);
    std::ranges::stable_sort(within, {}, &QQuickItem::z);
    for (auto* child : within) Walk(child, opacity);
    all[index].end = all.size();
  }

  void CompareWithParent(QQuickItem* item) {
    auto* parent = item->parentItem();
    if (auto line = LineOf(item); line.empty() || IsOfScrolls(line)) return;
    while (parent && parent != Canvas() && (parent->width() <= 0 || parent->height() <= 0))
      parent = parent->parentItem();
    if (!parent || FillsScreen(parent)) return;  // what leaves the screen is looked for by itself
    auto place = item->mapRectToItem(parent, InkOf(item)), room = parent->boundingRect();
    bool canScrollAcross = false, canScrollDown = false;
    if (auto* list = qobject_cast<QQuickFlickable*>(parent->parentItem()); list && list->contentItem() == parent) {
      canScrollAcross = list->contentWidth() > list->width();
      canScrollDown = list->contentHeight() > list->height();
      place = item->mapRectToItem(list, InkOf(item));
      room = list->boundingRect();
    }
    double across = canScrollAcross ? 0 : std::max(room.left() - place.left(), place.right() - room.right());
    double down = canScrollDown ? 0 : std::max(room.top() - place.top(), place.bottom() - room.bottom());
    if (double depth = std::max(across, down); depth > 0) {
      Note(depth, fmt::format("{} ({}) leaves its place", NameOf(item), LineOf(item)), LineOf(item));
    }
  }

  void FindCovers(std::size_t covered) {
    auto& below = all[covered];
    if (below.place.isEmpty() || FillsScreen(below.item)) return;
    for (auto i = below.end; i < all.size(); ++i) {
      auto& above = all[i];
      if (FillsScreen(above.item) && (above.isDrawn || above.isButton)) break;  // a layer of its own begins
      if (!above.isDrawn && !above.isButton) continue;
      auto common = above.place & below.place;
      if (common.isEmpty()) continue;
      if (IsVeil(above.item, below.item) || CanBeScrolledFree(below.item, above.item)) continue;
      auto first = LineOf(above.item), second = LineOf(below.item);
      if (IsOfScrolls(first)) continue;
      Note(std::min(common.width(), common.height()),
           fmt::format("{} ({}) covers {} ({})", NameOf(above.item), first, NameOf(below.item), second),
           first + " " + second);
    }
  }

  void Note(double depth, std::string words, const std::string& lines) {
    auto& known = Found.Cases[lines];
    if (depth > known.Depth) known = {depth, std::move(words)};
  }

  std::vector<Thing> all;
};

}  // namespace

void Crowding::Add(const Crowding& other) {
  for (auto& [lines, found] : other.Cases) {
    auto& known = Cases[lines];
    if (found.Depth > known.Depth) known = found;
  }
}

Crowding CrowdingOf(const Element& view) { return Look(ItemOf(view)).Found; }

std::vector<std::string> WhatGrewBeyond(const Crowding& usual, const Crowding& full) {
  constexpr double Tolerance = 6, Growth = 2;
  std::vector<std::string> faults;
  for (auto& [lines, found] : full.Cases) {
    auto known = usual.Cases.find(lines);
    double before = known == usual.Cases.end() ? 0 : known->second.Depth;
    if (found.Depth > Growth * before + Tolerance) {
      faults.push_back(fmt::format("{} by {:.0f}, where the usual state has {:.0f}", found.Words, found.Depth, before));
    }
  }
  return faults;
}
