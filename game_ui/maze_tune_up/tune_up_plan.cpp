/*
 * Works out what each press in the store buys. OfferFor prices a press without changing anything;
 * Take then applies it to Ore, the item and the daily limits, and relies on a count that OfferFor
 * gave for the same state. The other functions read that state or help to show it.
 */
#include "game_ui/maze_tune_up/tune_up_plan.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include <fmt/format.h>

#include "base/random.h"
#include "base/text_format.h"

const TuneUpItem* TuneUpPlan::Find(i32 optionId) const {
  auto item = std::ranges::find(Items, optionId, &TuneUpItem::OptionId);
  return item == Items.end() ? nullptr : &*item;
}

i32 TuneUpPlan::Room(const TuneUpItem& item) const {
  // Stock above the maximum gives 0, and the upper bound keeps the final cast to i32 from losing
  // anything.
  auto room = std::clamp<i64>(item.MaxStock - item.Stock, 0, std::numeric_limits<i32>::max());
  for (auto& limit : DailyLimits) {
    // The tighter limit wins: room for 50 with 3 left today gives 3. An item without a group
    // matches no limit.
    if (item.DailyLimitGroupId == opt<i64>(limit.GroupId)) room = std::clamp<i64>(limit.Left, 0, room);
  }
  return static_cast<i32>(room);
}

bool TuneUpPlan::IsAtEnd(const TuneUpItem& item) const {
  return item.IsPurchase ? Room(item) == 0 : item.Level >= item.MaxLevel;
}

TuneUpOffer TuneUpPlan::OfferFor(const TuneUpItem& item, Magnifications magnification) const {
  using enum TuneUpRefusals;
  auto first = item.Costs.empty() ? 0 : item.Costs.front();
  auto available = item.IsPurchase ? Room(item) : static_cast<i32>(item.Costs.size());
  auto wanted = magnification == Magnifications::Single ? 1 : magnification == Magnifications::Times10 ? 10 : available;
  TuneUpOffer offer{.Cost = first, .Count = std::min(available, wanted), .IsWhole = Ore >= first};
  if (item.IsPurchase) {
    // At least one piece stays on offer so that a price can be shown. With Ore 100, price 30 and
    // room for 8, Max gives 3 pieces for 90; with Ore 20 it gives 1 for 30, refused as OverCost.
    if (first > 0) offer.Count = std::min(offer.Count, std::max(1, Ore / first));
    offer.Cost = first * std::max(1, offer.Count);
    offer.Refusal = IsAtEnd(item) ? OverStock : Ore < offer.Cost ? OverCost : None;
    return offer;
  }
  i64 total = first;
  // Adds up levels while Ore lasts; lowering Count also ends the loop. Costs 30, 50, 80 with Ore
  // 100 give Count 2 and Cost 80.
  for (i32 next = 1; next < offer.Count; ++next) {
    total += item.Costs[static_cast<std::size_t>(next)];
    if (total > Ore) offer.Count = next;
    else offer.Cost = static_cast<i32>(total);
  }
  // Too little for the next level is still accepted: all the Ore goes in, so levels are refused
  // for Shortage only when Ore is below 1.
  if (!offer.IsWhole) offer.Cost = Ore;
  offer.Refusal = IsAtEnd(item) ? MaxLevel : Ore < 1 ? Shortage : None;
  return offer;
}

void TuneUpPlan::Take(i32 optionId, i32 count) {
  auto item = std::ranges::find(Items, optionId, &TuneUpItem::OptionId);
  if (item == Items.end() || count <= 0) return;
  // Only presses in a row on the same option are merged. A, B, A stays three entries, which keeps
  // the order of spending.
  if (!Chosen.empty() && Chosen.back()->OptionId == optionId) Chosen.back().Edit().Amount += count;
  else Chosen.push_back(UpgradeOption{optionId, count});

  if (item->IsPurchase) {
    Ore -= count * item->Costs.front();
    item->Stock += count;
    for (auto& limit : DailyLimits) {
      if (item->DailyLimitGroupId == opt<i64>(limit.GroupId)) limit.Left -= count;
    }
    return;
  }
  for (; count > 0 && !item->Costs.empty(); --count) {
    auto missing = item->Costs.front();
    if (Ore < missing) {
      // Ore covers a share of what is still missing, so Fill grows by that share of the rest: Fill
      // 0.5, missing 40 and Ore 10 give 0.625, with 30 still missing. This has to come before Ore
      // is emptied.
      item->Fill += (1 - item->Fill) * Ore / missing;
      item->Costs.front() -= std::exchange(Ore, 0);
      return;
    }
    Ore -= missing;
    ++item->Level;
    item->Fill = 0;
    item->Costs.erase(item->Costs.begin());
  }
}

std::string ButtonText(const TuneUpItem& item, const TuneUpOffer& offer, Magnifications magnification) {
  if (!item.IsPurchase && !offer.IsWhole) return "投入";
  std::string verb = item.IsPurchase ? "購入" : "強化";
  switch (magnification) {
    case Magnifications::Single: return verb;
    // Shows the count really on offer, which may be below ten.
    case Magnifications::Times10: return fmt::format("{}×{}", verb, offer.Count);
    default: return "最大" + verb;
  }
}

std::vector<ScatteredPoint> Scatter(int count) {
  constexpr double Smallest = 0.6, Largest = 1;
  auto side = static_cast<int>(std::ceil(std::sqrt(count)));
  std::vector<ScatteredPoint> points;
  for (int column = 0; column < side; ++column) {
    for (int row = 0; row < side; ++row) {
      auto x = (column + Random::Real(0, 1)) / side, y = (row + Random::Real(0, 1)) / side;
      points.push_back({.X = x, .Y = y, .Scale = Random::Real(Smallest, Largest)});
    }
  }
  // The grid may have more cells than texts: 5 texts get 3 by 3 cells. Since resize cuts from the
  // end, without the shuffle the last columns would be the ones left empty.
  points = Shuffle(std::move(points));
  points.resize(static_cast<std::size_t>(std::max(0, count)));
  return points;
}
