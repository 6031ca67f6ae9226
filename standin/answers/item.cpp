/*
 * Trades currencies and items for other things: buying at an exchange, resetting what was bought
 * there, and using up items from the bag. Exchange and Use each work out a Price, pay it, give the
 * things and count a mission. Exchange keeps the number bought in an ExchangeThing row, which
 * limits later purchases until ResetExchange removes it. Use branches on the item's ConsumeType,
 * with AnyOf and DrawStudent making the random choices.
 */
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "base/random.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/income.h"
#include "standin/periods.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr i64 GemsForReset = 100;

// ---- Exchanges

Things Exchange(Call& call, opt<i64> id, const ExchangeThingParameterPayload& payload) {
  // All refusals in this function come before Pay, so a request turned down by them has cost
  // nothing and changed no row.
  auto offer = Known(call.world.Find<ExchangeThingMaster>(*id));
  auto exchange = call.world.Find<ExchangeMaster>(offer->ExchangeMasterId);
  if (payload.Quantity <= 0) throw Refusal{"exchange", "交換する数を選んでください。"};
  auto isOpen = [](auto& held) { return !held.IsClosed; };
  // Any subscription that is not closed will do; which one it is plays no part.
  if (exchange->Type == ExchangeTypes::Subscription && !call.player.First<Subscription>(isOpen)) {
    throw Refusal{"exchange", "放課後パスポートの期間中に交換できます。"};
  }
  if (!IsBetween(call.now, exchange->StartDate, exchange->EndDate)) {
    throw Refusal{"exchange", "この交換所は開催期間外です。"};
  }
  if (!IsBetween(call.now, offer->OpenDate, offer->CloseDate)) {
    throw Refusal{"exchange", "この商品は交換期間外です。"};
  }
  auto done = call.player.With<&ExchangeThing::ExchangeThingMasterId>(offer->Id);
  // Added up as i64 so that a huge quantity cannot overflow and slip under the limit. With a limit
  // of 5 and 3 already bought, 2 more pass, while 3 more make 6 and are refused.
  if (offer->ExchangeLimit && i64(done->Quantity) + payload.Quantity > *offer->ExchangeLimit) {
    throw Refusal{"exchange", "交換上限に達しています。"};
  }
  // A discounted quantity replaces the usual one altogether. Three purchases at 20 instead of 30
  // cost 60.
  auto cost = i64(offer->DiscountRequiredQuantity ? *offer->DiscountRequiredQuantity : offer->RequiredQuantity) *
              payload.Quantity;
  Price price;
  // The amount is the same in every branch; the offer's fields only choose whether it is taken in
  // items, gems or money, in that order.
  if (offer->RequiredItemMasterId) price.AddItem(*offer->RequiredItemMasterId, cost);
  else if (offer->RequiredGem) price.gems = cost;
  else price.money = cost;
  Pay(call, price);

  call.player.Edit(call.player.For<&ExchangeThing::ExchangeThingMasterId>(offer->Id), [&](ExchangeThing& row) {
    // Stored with the row because ResetExchange finds the rows of an exchange by this field.
    row.ExchangeMasterId = exchange->Id;
    row.Quantity += payload.Quantity;
  });
  Things received;
  // ThingQuantity is what one purchase brings: 10 to a purchase, bought 3 times, gives 30.
  Give(call, received, offer->ThingType, offer->ThingId, i64(offer->ThingQuantity) * payload.Quantity);
  Count(call, MissionConditionTypes::ExchangedItemCount, payload.Quantity);
  return received;
}

one<BooleanResult> ResetExchange(Call& call, opt<i64> id) {
  auto exchange = Known(call.world.Find<ExchangeMaster>(*id));
  if (!exchange->CanManualReset || !IsBetween(call.now, exchange->StartDate, exchange->EndDate))
    throw Refusal{"exchange", "この交換所はリセットできません。"};
  Pay(call, {.gems = GemsForReset});
  for (auto& row : call.player.AllWith<&ExchangeThing::ExchangeMasterId>(*id)) {
    // Removing the row forgets how many were bought, so the limit starts again from zero. Offers
    // that do not allow a manual reset keep their count.
    if (call.world.Find<ExchangeThingMaster>(row->ExchangeThingMasterId)->AllowManualReset) call.player.Remove(row);
  }
  return Done();
}

// ---- Using things

one<ItemBundleItemMaster> AnyOf(const list<one<ItemBundleItemMaster>>& things) {
  // Goes by position in the list alone, without weights.
  return things[Random::Index(things.size())];
}

/// A student of a drawn rarity.
i64 DrawStudent(Call& call, i64 item) {
  auto weights = Known(call.world.With<&ItemCharacterWeightMaster::ItemMasterId>(item));
  // Shares are taken off the roll until nothing is left. With shares of 0.8, 0.15 and 0.05, a roll
  // of 0.9 leaves 0.1 after the first and falls below zero at the second, which is chosen.
  auto left = Random::Real(0, 1);
  auto rarity = GachaRarities::R;
  for (auto& [grade, share] : *weights->RarityProbabilities) {
    // Set before the test, so that if rounding leaves a rest after the last share, the last grade
    // still stands.
    rarity = grade;
    if ((left -= share) <= 0) break;
  }
  std::vector<i64> students;
  for (auto id : weights->CharacterMasterIds) {
    // R, SR and SSR are every other step of a student's rarities.
    auto own = static_cast<int>(call.world.Find<CharacterMaster>(id)->DefaultRarity);
    // Turns a grade into a student's rarity: 1 becomes 1, 2 becomes 3 and 3 becomes 5.
    if (own == 2 * static_cast<int>(rarity) - 1) students.push_back(id);
  }
  // If no student has the drawn rarity, the first of the item's list is given, so that list must
  // not be empty.
  return students.empty() ? weights->CharacterMasterIds.front() : students[Random::Index(students.size())];
}

Things Use(Call& call, const ConsumeItemParameterPayload& payload) {
  auto item = call.world.Find<ItemMaster>(payload.ItemMasterId);
  if (payload.Quantity <= 0 || !item->Consumable || item->ConsumeType == ConsumeTypes::None)
    throw Refusal{"item", "このアイテムは使用できません。"};
  Price price;
  // Some items are used up several at a time: 2 uses of an item that needs 5 take 10. Without a
  // stated number, one use takes one.
  price.AddItem(item->Id, i64(payload.Quantity) * (item->ConsumeRequiredQuantity ? *item->ConsumeRequiredQuantity : 1));
  Pay(call, price);

  Things received;
  auto bundle = call.world.With<&ItemBundleMaster::ItemMasterId>(item->Id);
  // Adds to the shared list of received things; times is the number of boxes opened at once.
  auto give = [&](const one<ItemBundleItemMaster>& thing, i32 times) {
    Give(call, received, thing->ThingType, thing->ThingId, i64(thing->ThingQuantity) * times);
  };
  switch (item->ConsumeType) {
    case ConsumeTypes::MiningBonus: {
      auto bonus = call.world.With<&ItemMiningBonusMaster::ItemMasterId>(item->Id);
      received = GiveIncome(call, std::chrono::minutes(bonus->Minutes), payload.Quantity, bonus->MiningRewardMasterId);
      break;
    }
    case ConsumeTypes::BundleBox:
      for (auto& thing : bundle->Items) give(thing, payload.Quantity);
      break;
    case ConsumeTypes::SelectBox: {
      auto chosen =
          std::ranges::find(bundle->Items, *payload.ItemBundleMasterId, [](auto& thing) { return thing->Id; });
      if (chosen == bundle->Items.end()) throw Refusal{"item", "受け取るものを選んでください。"};
      give(*chosen, payload.Quantity);
      break;
    }
    case ConsumeTypes::RandomBox:
      // Each box is drawn on its own, so several boxes can bring the same thing more than once.
      for (int i = 0; i < payload.Quantity; ++i) give(AnyOf(bundle->Items), 1);
      break;
    case ConsumeTypes::CharacterRandomBox:
      for (int i = 0; i < payload.Quantity; ++i) {
        // The rarity is drawn anew for each use, and a student may come up again.
        Give(call, received, ThingTypes::Character, DrawStudent(call, item->Id), 1);
      }
      break;
    default: break;
  }
  Count(call, MissionConditionTypes::ConsumeItemCount, payload.Quantity);
  Things told;
  Add(told, received);
  return told;
}

}  // namespace

void AddItemAnswers(Routes& routes) {
  routes.On(PostApiExchangeExchangeThing, Exchange);
  routes.On(PostApiExchangeManualReset, ResetExchange);
  routes.On(PostApiItemsConsume, Use);
}

}  // namespace standin
