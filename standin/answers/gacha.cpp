/*
 * Draws prizes for a gacha roll, keeps the player's wish list and tells what can be drawn. A roll
 * either settles a store purchase that is still pending or passes ObstacleTo and then Charge;
 * after that it moves the step on, draws from the boxes of the lineup, gives the prizes and leaves
 * a Gacha row. Those rows are what ObstacleTo later counts against the roll limits, and the
 * GachaStep row is what it compares with the step asked for. A test can steer the first prize
 * through the wish that is handed down from the switches.
 */
#include <array>
#include <set>

#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/drawing.h"
#include "standin/goods.h"
#include "standin/lineups.h"
#include "standin/owed.h"
#include "standin/periods.h"
#include "standin/progress.h"

namespace standin {

namespace {

using Chances = list<one<GachaLineupBoxThing>>;

// Works on a copy, so the box keeps its two lists apart and Wanted can still look at the pickups
// alone.
Chances All(const GachaLineupBox& box) {
  auto things = box.PickupThingProbabilities;
  things.insert(things.end(), box.ThingProbabilities.begin(), box.ThingProbabilities.end());
  return things;
}

/// What a test has asked for, as far as the box has it.
Chances Wanted(Call& call, const GachaLineupBox& box, const std::string& wish) {
  // "pickup" narrows the list first and is then filtered like an unnamed wish, so it leaves the
  // pickup SSRs that the player does not have yet.
  auto things = wish == "pickup" ? box.PickupThingProbabilities : All(box);
  std::erase_if(things, [&](auto& thing) {
    bool isSsr = call.world.Find<CharacterMaster>(thing->ThingId)->DefaultRarity == CharacterRarities::Ssr;
    bool isKnown = static_cast<bool>(call.player.With<&Character::CharacterMasterId>(thing->ThingId));
    // "ordinary" keeps R and below, whether the player has them or not. Of the other wishes,
    // "known" keeps SSRs the player has, and the rest keep SSRs the player lacks.
    if (wish == "ordinary")
      return call.world.Find<CharacterMaster>(thing->ThingId)->DefaultRarity > CharacterRarities::R;
    return !isSsr || isKnown != (wish == "known");
  });
  // A wish that nothing in the box can meet falls back to the whole box, not to the pickups alone,
  // so Drawn is not handed a list emptied by the filter.
  return things.empty() ? All(box) : things;
}

/// Draws of steps follow one another, up to the last one.
void TakeStep(Call& call, const GachaDetailMaster& detail) {
  if (!detail.Step) return;
  // The last step is the one with no detail numbered one higher in the same gacha. It leaves the
  // stored step as it is, so the last step can be rolled again as far as the limits allow.
  bool isLast = !call.world.First<GachaDetailMaster>(
      [&](auto& next) { return next.GachaMasterId == detail.GachaMasterId && *next.Step == *detail.Step + 1; });
  if (isLast) return;
  // The stored number is the step to be rolled next: rolling step 2 of 3 stores 3. The maximum
  // keeps a late roll of an earlier step, such as a pending purchase, from moving the player back.
  call.player.Edit(call.player.For<&GachaStep::GachaMasterId>(detail.GachaMasterId),
                   [&](GachaStep& step) { step.Step = std::max(i32(step.Step), *detail.Step + 1); });
}

// Collects every way of paying before anything is paid. A single cost that is a store product ends
// the call with NotPaid, even if other costs could be met with items or gems.
void Charge(Call& call, const GachaDetailMaster& detail) {
  if (detail.IsFree) return;
  auto costs = call.world.AllWith<&GachaDetailCostMaster::GachaDetailMasterId>(detail.Id);
  // Costs without a priority count as 1000 and so come after those with a smaller number. The sort
  // is stable, so equal priorities stay in the order of the table.
  std::ranges::stable_sort(costs, {}, [](auto& cost) { return cost->ItemPriority ? *cost->ItemPriority : 1'000; });
  std::vector<Alternative> ways;
  for (auto& cost : costs) {
    if (cost->PlatformProductMasterId) throw NotPaid;
    if (cost->ItemMasterId) {
      // Costs are stored per prize: 300 for one prize comes to 3000 for a roll that shows ten.
      ways.push_back({.item = *cost->ItemMasterId, .quantity = *cost->ItemQuantity * detail.DisplayPrizeCount});
    } else {
      ways.push_back({.gemType = *cost->GemType, .quantity = *cost->Gem * detail.DisplayPrizeCount});
    }
  }
  PayEither(call, ways);
}

one<GachaRollResult> Roll(Call& call, i64 detailId, const std::string& wish) {
  auto detail = call.world.Find<GachaDetailMaster>(detailId);
  auto gacha = call.world.Find<GachaMaster>(detail->GachaMasterId);
  // A pending purchase skips both ObstacleTo and Charge, so a gacha that has closed in the
  // meantime or a limit that has been reached does not stop it.
  if (call.player.With<&PendingGacha::GachaDetailMasterId>(detail->Id)) {
    auto cost = call.world.With<&GachaDetailCostMaster::GachaDetailMasterId>(detail->Id);
    Settle(call,
           *cost->PlatformProductMasterId);  // what was paid for in the store is drawn, whatever has changed since
  } else {
    if (auto no = ObstacleTo(call, *detail)) throw *no;
    Charge(call, *detail);
  }
  TakeStep(call, *detail);

  GachaRollResult result;
  for (auto& box : LineupFor(call.world, call.player, *detail).Boxes) {
    for (int prize = 0; prize < box->PrizeCount; ++prize) {
      // One prize is as a test wants it; the others beside it draw no attention.
      bool isFirst = result.ReceivedThings.empty();
      // The first prize is the first of the whole roll, not of each box, because it is judged by
      // the things received so far. Without a wish the box is drawn from as it stands.
      auto thing = Drawn(wish.empty() ? All(*box) : Wanted(call, *box, isFirst ? wish : "ordinary"),
                         [](auto& chance) { return chance->Probability; });
      Give(call, result.ReceivedThings, thing->ThingType, thing->ThingId, thing->Quantity);
    }
  }
  if (detail->PointRewardPackageMasterId)
    result.ReceivedPointRewards = GivePackage(call, *detail->PointRewardPackageMasterId);
  if (detail->BonusRewardPackageMasterId)
    result.ReceivedBonusThings = GivePackage(call, *detail->BonusRewardPackageMasterId);
  // One row per roll, however many prizes it had. The time matters for daily limits, while the
  // missions below count prizes.
  call.player.Add(Gacha{.GachaDetailMasterId = detail->Id, .RolledAt = call.now});
  Count(call, MissionConditionTypes::GachaCount, detail->DisplayPrizeCount);
  Count(call, MissionConditionTypes::SpecificGachaCount, detail->DisplayPrizeCount, gacha->Id);
  OpenFunctions(call);
  return result;
}

one<BooleanResult> SetWishes(Call& call, i64 gacha, const WishListParameterPayload& w) {
  // The order matters: four places for each attribute, in the order of Attributes below and of
  // PlacesOf, because all three are matched by index.
  std::array wishes{w.AggressiveCharacterMasterId1, w.AggressiveCharacterMasterId2, w.AggressiveCharacterMasterId3,
                    w.AggressiveCharacterMasterId4, w.SmartCharacterIdMaster1,      w.SmartCharacterIdMaster2,
                    w.SmartCharacterIdMaster3,      w.SmartCharacterIdMaster4,      w.ShyCharacterMasterId1,
                    w.ShyCharacterMasterId2,        w.ShyCharacterMasterId3,        w.ShyCharacterMasterId4,
                    w.CuteCharacterMasterId1,       w.CuteCharacterMasterId2,       w.CuteCharacterMasterId3,
                    w.CuteCharacterMasterId4};
  constexpr std::array Attributes{CharacterAttributes::Aggressive, CharacterAttributes::Smart, CharacterAttributes::Shy,
                                  CharacterAttributes::Cute};
  // Catches a student who is wished for twice. Everything is checked before the row is edited, so
  // a refused list changes nothing.
  std::set<i64> wished;
  for (std::size_t i = 0; i < wishes.size(); ++i) {
    // Zero stands for an empty place; it may occur many times and clears that place further down.
    if (!wishes[i]) continue;
    // Dividing by four works because there are as many places per attribute as there are
    // attributes: place 6 gives 1, which is Smart.
    bool fits = call.world.Find<CharacterMaster>(wishes[i])->Attribute == Attributes[i / Attributes.size()];
    if (!fits || !wished.insert(wishes[i]).second) throw Refusal{"gacha", "ウィッシュリストを選びなおしてください。"};
  }
  auto wish = Known(call.player.With<&GachaWish::GachaMasterId>(gacha));
  call.player.Edit(wish, [&](GachaWish& row) {
    auto places = PlacesOf(row);
    for (std::size_t i = 0; i < places.size(); ++i) {
      *places[i] = wishes[i] ? opt<ref<CharacterMaster>>(wishes[i]) : std::nullopt;
    }
  });
  // Counted from the row after the edit, so the mission sees how many wishes are now set, not how
  // many were changed.
  Count(call, MissionConditionTypes::RegisterWishListCharacterCount, static_cast<i64>(WishesOf(*wish).size()));
  return Done();
}

}  // namespace

// Returns the refusal instead of throwing it, so a caller can ask without rolling; Roll throws
// what it gets.
std::optional<Refusal> ObstacleTo(Call& call, const GachaDetailMaster& detail) {
  auto gacha = call.world.Find<GachaMaster>(detail.GachaMasterId);
  if (!IsBetween(call.now, gacha->StartDate, gacha->EndDate)) return Refusal{"gacha", "このガチャは終了しました。"};
  auto step = call.player.With<&GachaStep::GachaMasterId>(gacha->Id);
  // A player who has not rolled yet is at step 1, which is why the stored number is raised to at
  // least 1.
  if (detail.Step && *detail.Step != std::max(1, i32(step->Step))) {
    return Refusal{"gacha", "前のステップを先に回してください。"};
  }
  auto rolls = call.player.AllWith<&Gacha::GachaDetailMasterId>(detail.Id);
  // A daily limit above zero takes the place of the overall one, which is then not looked at. A
  // limit that is missing or zero does not bind.
  bool isDaily = detail.DailyRollLimit && *detail.DailyRollLimit > 0;
  auto limit = isDaily ? detail.DailyRollLimit : detail.OverallRollLimit;
  // Only today's rolls count against a daily limit: with a limit of 1, a roll from yesterday is
  // dropped, 0 is below 1, and the player may roll.
  if (isDaily) std::erase_if(rolls, [&](auto& roll) { return roll->RolledAt < DayOf(call.now); });
  if (limit && *limit > 0 && static_cast<i32>(rolls.size()) >= *limit) {
    return Refusal{"gacha", "これ以上ガチャを回すことはできません"};
  }
  return {};
}

void AddGachaAnswers(Routes& routes, const Switches& set) {
  // The switches are held by reference and read at each roll, so they must outlive the routes.
  routes.On(PostApiGachasRoll, [&set](Call& call, i64 detail) { return Roll(call, detail, set.draw); });
  routes.On(PostApiGachasWishList, SetWishes);
  routes.On(GetApiGachasWishListPickup, [](Call& call, i64 gacha) {
    list<one<GachaLineup>> lineups;
    for (auto& detail : call.world.AllWith<&GachaDetailMaster::GachaMasterId>(gacha)) {
      lineups.push_back(LineupFor(call.world, call.player, *detail));
    }
    return lineups;
  });
}

}  // namespace standin
