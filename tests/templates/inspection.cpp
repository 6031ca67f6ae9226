#include "tests/templates/inspection.h"

#include <algorithm>
#include <regex>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/label.h"
#include "tests/templates/seen.h"

namespace {

/// How much of it a finger finds, from 0 to 1.
double ReachablePartOf(QQuickItem* button, const QRectF& seen) {
  constexpr double Places[] = {0.15, 0.5, 0.85};
  int found = 0;
  for (double x : Places) {
    for (double y : Places) {
      Vec2 point{seen.x() + x * seen.width(), Canvas()->height() - seen.y() - y * seen.height()};
      auto* top = ItemOf(Engine::Main().TopmostAt(point));
      if (top && top != button && FillsScreen(top)) return 1;
      while (top && top != button) top = ParentOf(top);
      found += top == button;
    }
  }
  return found / 9.;
}

void InspectButton(QQuickItem* button, std::vector<std::string>& faults) {
  constexpr double Least = 0.6;
  auto whole = button->mapRectToItem(Canvas(), button->boundingRect()), seen = SeenPartOf(button);
  auto area = [](const QRectF& rect) { return rect.isEmpty() ? 0 : rect.width() * rect.height(); };
  if (area(whole) <= 0 || FillsScreen(button)) return;
  if (area(whole & Canvas()->boundingRect()) < 0.95 * area(whole) && area(seen) > 0.5 * area(whole)) {
    faults.push_back("the button " + NameOf(button) + " leaves the screen");
  } else if (area(seen) > 0.9 * area(whole) && ReachablePartOf(button, seen) < Least) {
    faults.push_back("the button " + NameOf(button) + " is covered");
  }
}

void InspectLabel(LabelItem* label, std::vector<std::string>& faults) {
  auto text = label->property("text").toString().toStdString();
  if (text.empty()) return;
  if (text.contains("undefined") || text.contains("NaN") || text.contains("[object")) {
    faults.push_back("the text \"" + text + "\" shows what nobody publishes");
  }
  if (label->IsCut() && label->property("overflow").toInt() == LabelItem::Shrink) {
    faults.push_back("there is no room for the text \"" + text + "\"");
  }
  auto seen = SeenPartOf(label);
  if (!seen.isEmpty() && !Canvas()->boundingRect().adjusted(-1, -1, 1, 1).contains(seen)) {
    faults.push_back("the text \"" + text + "\" leaves the screen");
  }
}

void Walk(QQuickItem* item, std::vector<std::string>& faults) {
  if (!item->isVisible()) return;
  if (auto* label = qobject_cast<LabelItem*>(item); label && IsSeen(label)) InspectLabel(label, faults);
  if (IsPressable(item) && IsSeen(item)) InspectButton(item, faults);
  for (auto* child : ChildrenOf(item)) Walk(child, faults);
}

}  // namespace

std::vector<std::string> Inspect(const Element& view) {
  std::vector<std::string> faults;
  Walk(ItemOf(view), faults);
  return faults;
}

std::vector<std::string> RawValuesIn(const std::string& text) {
  static const std::regex raw(
      R"re((//.*)|(\w*[cC]olor(?:To)?:\s*"[^"]*"|"#[0-9a-fA-F]{3,8}"|\b(?:size|pixelSize|weight|spacing|radius|[a-z]*[mM]argins?):\s*[1-9][\d.]*(?![\d.]|\s*\*)))re");
  std::vector<std::string> found;
  for (std::sregex_iterator match(text.begin(), text.end(), raw), end; match != end; ++match) {
    if (!(*match)[2].matched) continue;
    auto line = std::count(text.begin(), text.begin() + match->position(), '\n') + 1;
    found.push_back("line " + std::to_string(line) + ": " + match->str() + " instead of a name from the theme");
  }
  return found;
}
