#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/income.h"
#include "standin/owed.h"
#include "standin/periods.h"
#include "standin/progress.h"
#include "standin/sessions.h"
#include "standin/till.h"

namespace standin {

namespace {

constexpr int ShopWeekday = 4, YenPerVipPoint = 10;

i32 BoughtSince(Player& player, i64 product, opt<Instant> since) {
  auto bought = player.With<&ShopProduct::ShopProductMasterId>(product);
  return bought && (!since || bought->BoughtDate > *since) ? bought->BoughtCount : 0;
}

/// From when on the purchases of a product count together.
opt<Instant> PeriodOf(const ShopProductMaster& product, Instant now) {
  if (product.Category == ShopProductCategories::Daily) return DayOf(now);
  if (product.Category == ShopProductCategories::Weekly) return WeekOf(now, ShopWeekday);
  if (product.Category == ShopProductCategories::Monthly) return MonthOf(now);
  return {};
}

/// The player's login pass of this kind, as long as it has days left.
one<LoginBonus> RunningPass(Call& call, opt<ref<LoginBonusMaster>> pass) {
  auto last = pass ? call.player.With<&LoginBonus::LoginBonusMasterId>(*pass) : one<LoginBonus>();
  return last && !last->IsFinish ? last : one<LoginBonus>();
}

/// Why a product is not for sale just now.
std::optional<Refusal> ObstacleTo(Call& call, const ShopProductMaster& product) {
  auto& player = call.player;
  if (!IsBetween(call.now, product.StartDate, product.EndDate)) return Refusal{"shop", "販売期間が終了しました。"};
  if (product.BeforeShopProductMasterId && !BoughtSince(player, *product.BeforeShopProductMasterId, {})) {
    return Refusal{"shop", "この商品はまだ購入できません。"};
  }
  auto bought = BoughtSince(player, product.Id, PeriodOf(product, call.now));
  for (auto limit : {product.DailyLimit, product.WeeklyLimit, product.MonthlyLimit, product.OverallLimit}) {
    if (limit && bought >= *limit) return Refusal{"shop", "購入上限に達しています。"};
  }
  if (RunningPass(call, product.LoginBonusMasterId)) return Refusal{"shop", "このパスはまだ使えます。"};
  return {};
}

/// What was paid for in the store is handed out, whatever has changed since; everything else is paid now.
void Charge(Call& call, const ShopProductMaster& product) {
  if (call.player.With<&PendingShopProduct::ShopProductMasterId>(product.Id)) {
    return Settle(call, *product.PlatformProductMasterId);
  }
  if (auto no = ObstacleTo(call, product)) throw *no;
  if (product.PlatformProductMasterId) throw NotPaid;
  if (!product.IsFree) {
    Pay(call, {.money = *product.PriceMoney, .gems = *product.PriceGem, .gemType = GemTypes::Paid});
  }
}

/// A pass for every day begins anew with each purchase. Paid twice by mistake, it waits for the end of the first one.
void BeginLoginPass(Call& call, i64 loginBonus) {
  if (RunningPass(call, loginBonus)) throw Refusal{"shop", "このパスはまだ使えます。"};
  if (auto last = call.player.With<&LoginBonus::LoginBonusMasterId>(loginBonus)) call.player.Remove(last);
  auto days = call.world.AllWith<&LoginBonusDetailMaster::LoginBonusMasterId>(loginBonus);
  call.player.Add(LoginBonus{.LoginBonusMasterId = loginBonus, .EndAt = DayOf(call.now, std::ssize(days))});
}

Things Buy(Call& call, i64 id) {
  auto& [world, player, now, everyone] = call;
  auto product = world.Find<ShopProductMaster>(id);
  Charge(call, *product);
  Things received;
  if (product->ShopProductPackageMasterId) {
    auto things =
        world.AllWith<&ShopProductThingMaster::ShopProductPackageMasterId>(*product->ShopProductPackageMasterId);
    for (auto& thing : things) Give(call, received, thing->ThingType, thing->ThingId, thing->ThingQuantity);
  }
  if (product->QuestPassMasterId)
    player.Add(QuestPass{.QuestPassMasterId = *product->QuestPassMasterId, .StartedAt = now});
  if (product->LoginBonusMasterId) BeginLoginPass(call, *product->LoginBonusMasterId);
  auto count = BoughtSince(player, id, PeriodOf(*product, now)) + 1;
  player.Edit(player.For<&ShopProduct::ShopProductMasterId>(id), [&](ShopProduct& bought) {
    bought.BoughtDate = now;
    bought.BoughtCount = count;
  });
  Count(call, MissionConditionTypes::BuyItemCount);
  return received;
}

// ---- The store

// Whether one more could be handed out now, if it were paid.

bool CouldHave(Call& call, const PendingShopProduct& sold) {
  return !ObstacleTo(call, *call.world.Find<ShopProductMaster>(sold.ShopProductMasterId));
}
bool CouldHave(Call& call, const PendingGacha& sold) {
  return !ObstacleTo(call, *call.world.Find<GachaDetailMaster>(sold.GachaDetailMasterId));
}
bool CouldHave(Call& call, const PendingFlashTier& sold) {
  return call.player.With<&Flash::FlashMasterId>(sold.FlashMasterId)->CloseDateTime > call.now;
}
bool CouldHave(Call& call, const PendingFlashRelay& sold) {
  auto& steps = call.player.Remembered().RelaySteps;
  auto last = steps.find(sold.FlashMasterId);
  return sold.Step == (last == steps.end() ? 0 : last->second) + 1 &&
         call.player.With<&Flash::FlashMasterId>(sold.FlashMasterId)->CloseDateTime > call.now;
}

/// To whom a receipt has been credited.
Player* CreditedTo(Everyone& everyone, const std::string& receipt) {
  auto holds = [&](auto& player) { return std::ranges::count(player.second.Remembered().Receipts, receipt) > 0; };
  auto found = std::ranges::find_if(everyone.Players, holds);
  return found == everyone.Players.end() ? nullptr : &found->second;
}

/// Nobody pays for what they could not have, nor again for what they are still to get.
one<CanStartVantorPaymentResult> CanStartPayment(Call& call, const Till& till,
                                                 const CanStartVantorPaymentPayload& payload) {
  auto product = call.world.First<PlatformProductMaster>([&](auto& known) {
    return known.VantorProductId == payload.ProductId || known.GooglePlayProductId == payload.ProductId ||
           known.AppStoreProductId == payload.ProductId;
  });
  auto isPaid = [&](auto& open) {
    auto& [transaction, sale] = open;
    return sale.Product == payload.ProductId && AccountOf(sale.Buyer) == call.player.Remembered().Account &&
           !CreditedTo(call.everyone, Till::ReceiptOf(transaction, sale));
  };
  bool isForSale = false, isOwed = std::ranges::any_of(till.Open, isPaid);
  ForAllSoldAs(call, product->Id, [&](const auto& sold) {
    isForSale |= CouldHave(call, sold);
    isOwed |= bool(OwedRow(call.player, sold));
  });
  return CanStartVantorPaymentResult{isForSale && !isOwed};
}

/// The product whose name stands in a receipt. One name can begin like another.
one<PlatformProductMaster> ProductIn(const GameWorld& world, std::string_view receipt) {
  one<PlatformProductMaster> found;
  for (auto& product : world.All<PlatformProductMaster>()) {
    bool isThere = !product->VantorProductId.empty() && receipt.contains(product->VantorProductId);
    if (isThere && (!found || product->VantorProductId.size() > found->VantorProductId.size())) found = product;
  }
  return found;
}

/// From here on the purchase waits until the client asks for its things, also after a restart. The store tells a
/// receipt again until it hears that it was credited, so the same one can come many times.
template <class Result>
one<Result> Accept(Call& call, const std::string& receipt) {
  auto& [world, player, now, everyone] = call;
  using enum VantorProcessReceiptResults;
  if (auto* known = CreditedTo(everyone, receipt)) return Result{known == &player ? Success : Failed};
  auto product = ProductIn(world, receipt);
  if (!product) return Result{Failed};
  player.Remember().Receipts.push_back(receipt);
  Owe(call, product->Id);
  player.Edit(player.Only<VipRank>(), [&](VipRank& vip) { vip.Point += product->Price / YenPerVipPoint; });
  return Result{Success};
}

// ---- Offers for a short time

one<FlashInformation> OfferTo(Call& call, const Flash& flash) {
  auto offer = *call.world.With<&FlashInformation::FlashMasterId>(flash.FlashMasterId);
  offer.CloseDateTime = flash.CloseDateTime;
  if (offer.RelaySale) {
    auto& steps = call.player.Remembered().RelaySteps;
    auto last = steps.find(offer.FlashMasterId);
    offer.RelaySale.Edit().BoughtRelaySaleStep = last == steps.end() ? 0 : last->second;
  }
  return offer;
}

Things GiveAll(Call& call, const list<one<FlashSaleThing>>& things) {
  Things received;
  for (auto& thing : things) Give(call, received, thing->ThingType, thing->ThingId, thing->Quantity);
  return received;
}

Things GiveFlash(Call& call, i64 id) {
  if (!call.player.With<&PendingFlashTier::FlashMasterId>(id)) throw NotPaid;
  auto sale = call.world.With<&FlashInformation::FlashMasterId>(id)->FlashSale;
  Settle(call, sale->PlatformProductMasterId);
  if (auto flash = call.player.With<&Flash::FlashMasterId>(id)) call.player.Remove(flash);
  return GiveAll(call, sale->Things);
}

Things GiveFlashStep(Call& call, i64 id, i32 number) {
  auto offer = Known(call.world.With<&FlashInformation::FlashMasterId>(id));
  auto& steps = offer->RelaySale->RelaySaleSteps;
  auto step = std::ranges::find(steps, number, [](auto& s) { return s->Step; });
  auto& last = call.player.Remember().RelaySteps[id];
  if (step == steps.end() || number != last + 1) throw Refusal{"shop", "この商品はまだ購入できません。"};
  if ((*step)->IsFree) {
    auto open = Known(call.player.With<&Flash::FlashMasterId>(id));
    if (open->CloseDateTime <= call.now) throw Refusal{"shop", "販売期間が終了しました。"};
  } else {
    auto bought = call.player.First<PendingFlashRelay>(
        [&](auto& pending) { return pending.FlashMasterId == id && pending.Step == number; });
    if (!bought) throw NotPaid;
    Settle(call, (*step)->PlatformProductMasterId);
  }
  last = number;
  return GiveAll(call, (*step)->Things);
}

// ---- Subscriptions and ranks

/// How often a reward is due when so many days have begun. Each was paid for, also those on which the player was away.
i32 TimesDue(const SubscriptionRewardMaster& reward, const Subscription& own, i32 days) {
  switch (reward.Type) {
    case SubscriptionRewardTypes::OnlyOnceReward: return own.LastReceivedAt ? 0 : 1;
    case SubscriptionRewardTypes::DailyReward:
      return std::min(days, *reward.ReceivableDays) - own.DailyRewardReceivedCount;
    default: return 0;
  }
}
Things UpdateSubscriptions(Call& call) {
  Things received;
  for (auto& subscription : call.player.All<Subscription>()) {
    auto master = call.world.Find<SubscriptionMaster>(subscription->SubscriptionMasterId);
    auto end = subscription->StartedAt + std::chrono::days(master->DaysOfAvailable);
    auto days = DaysSince(subscription->StartedAt, std::min(call.now, end)) + 1;
    bool isOver = call.now >= end, isNewDay = days > subscription->DailyRewardReceivedCount;
    if (subscription->IsClosed || (!isOver && !isNewDay)) continue;
    for (auto& reward : call.world.AllWith<&SubscriptionRewardMaster::SubscriptionMasterId>(master->Id)) {
      auto times = TimesDue(*reward, *subscription, days);
      for (i32 time = 0; time < times; ++time) Add(received, GivePackage(call, *reward->RewardPackageMasterId));
    }
    call.player.Edit(subscription, [&](Subscription& s) {
      s.DailyRewardReceivedCount = days;
      s.LastReceivedAt = call.now;
      s.IsClosed = isOver;
    });
  }
  return received;
}

one<VipRankMaster> VipRow(Call& call) {
  return call.world.With<&VipRankMaster::Rank>(call.player.Only<VipRank>()->Rank);
}

Things ReceiveVipReward(Call& call) {
  auto vip = call.player.Only<VipRank>();
  if (vip->RewardReceivableAt && call.now < *vip->RewardReceivableAt) throw Refusal{"vip", "既に受取済みです"};
  call.player.Edit(vip, [&](VipRank& v) { v.RewardReceivableAt = DayOf(WeekOf(call.now), 7); });
  Count(call, MissionConditionTypes::ReceiveVipWeeklyReward);
  return GivePackage(call, VipRow(call)->RewardPackageMasterId);
}

Things BuyVipProduct(Call& call) {
  auto vip = call.player.Only<VipRank>();
  if (vip->ProductPurchasableAt && call.now < *vip->ProductPurchasableAt) throw Refusal{"vip", "既に購入しています"};
  auto product = call.world.Find<VipRankProductMaster>(VipRow(call)->VipRankProductMasterId);
  Pay(call, {.gems = product->Price, .gemType = GemTypes::Free});
  call.player.Edit(vip, [&](VipRank& v) { v.ProductPurchasableAt = DayOf(WeekOf(call.now), 7); });
  Things received;
  for (auto& thing : call.world.AllWith<&VipRankProductThingMaster::VipRankProductMasterId>(product->Id)) {
    Give(call, received, thing->ThingType, thing->ThingId, thing->ThingQuantity);
  }
  return received;
}

one<BooleanResult> RaiseVipRank(Call& call) {
  auto& player = call.player;
  auto vip = player.Only<VipRank>();
  VipRankUp news{.BeforeRank = vip->Rank};
  for (auto row = VipRow(call); vip->Point >= row->RequiredPoint; row = VipRow(call)) {
    if (!call.world.With<&VipRankMaster::Rank>(vip->Rank + 1)) break;
    player.Edit(vip, [&](VipRank& v) { v.Point -= row->RequiredPoint, ++v.Rank; });
  }
  news.AfterRank = vip->Rank;
  if (news.AfterRank == news.BeforeRank) return Done(false);
  player.Edit(player.Only<User>(), [&](User& user) { user.VipRank = vip->Rank; });
  AskForMoreVolunteers(call);
  player.Notify(news);
  Count(call, MissionConditionTypes::ReachedVipRankCount, news.AfterRank - news.BeforeRank);
  return Done();
}

}  // namespace

void AddShopAnswers(Routes& routes, const Till& till) {
  routes.On(PostApiShopPurchase, Buy);
  routes.On(PostApiShopViewed, [](Call& call, i64 product) {
    call.player.For<&ViewedShopProduct::ShopProductMasterId>(product);
    return Done();
  });

  routes.On(PostApiPaymentVantorCanStart, [&till](Call& call, const CanStartVantorPaymentPayload& payload) {
    return CanStartPayment(call, till, payload);
  });
  routes.On(PostApiPaymentVantorAndroidProcessReceipt, [](Call& call, const ProcessVantorAndroidReceiptPayload& paid) {
    return Accept<ProcessVantorAndroidReceiptResult>(call, paid.Receipt);
  });
  routes.On(PostApiPaymentVantorGameplayerProcessReceipt, [](Call& call, const ProcessGamePlayerReceiptPayload& paid) {
    if (!Till::IsGenuine(paid.Receipt, paid.ReceiptSignature)) {
      return one(ProcessGamePlayerReceiptResult{VantorProcessReceiptResults::Failed});
    }
    return Accept<ProcessGamePlayerReceiptResult>(call, paid.Receipt);
  });
  routes.On(PostApiPaymentVantorWebProcessReceipt, [](Call& call, const ProcessVantorWebReceiptPayload& paid) {
    return Accept<ProcessVantorWebReceiptResult>(call, paid.Receipt);
  });

  routes.On(GetApiFlashes, [](Call& call) {
    list<one<FlashInformation>> offers;
    for (auto& flash : call.player.All<Flash>()) {
      if (flash->CloseDateTime > call.now) offers.push_back(OfferTo(call, *flash));
    }
    return offers;
  });
  routes.On(PostApiFlashesGive, GiveFlash);
  routes.On(PostApiFlashesStepsGive, GiveFlashStep);

  routes.On(PostApiSubscriptionUpdate, UpdateSubscriptions);
  routes.On(PostApiVipRankReceive, ReceiveVipReward);
  routes.On(PostApiVipRankPurchase, BuyVipProduct);
  routes.On(PostApiVipRankLevelUp, RaiseVipRank);
}

}  // namespace standin
