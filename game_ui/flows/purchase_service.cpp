#include "game_ui/flows/purchase_service.h"

#include <algorithm>
#include <array>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/gacha.h"
#include "api/records/item.h"
#include "api/records/login_bonus.h"
#include "api/records/player.h"
#include "api/records/shop.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "app/layout_manager.h"
#include "assets/textures.h"
#include "base/ask_again.h"
#include "base/at_end.h"
#include "base/counted.h"
#include "base/random.h"
#include "engine/preferences.h"
#include "game_ui/flows/purchase_windows.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/notifications_broker.h"
#include "platform/platform.h"

namespace {

/// The picture in the store's own dialog.
std::string IconOf(const ShopProductMaster& product) {
  using enum ShopProductCategories;
  for (auto lasting : {Daily, Weekly, Monthly, Gem}) {
    if (product.Category == lasting) return LoadShopProductIconPermanentTexture(product.AssetId);
  }
  return LoadShopProductIconTexture(product.AssetId);
}

constexpr auto BoughtMeanwhile =
    "通信が途切れている間に、購入は終わっていました。\n購入したものは、すでに受け取っています。";
constexpr auto BoughtBefore = "前回ご購入いただいたものは、\nすでに受け取っています。";
constexpr auto DrawnMeanwhile =
    "通信が途切れている間に、募集は終わっていました。\n生徒やアイテムは、すでに受け取っています。";

/// The player to whom the server is just handing out what they have paid for. The program may end before they see it.
constexpr auto BeingHandedOut = "BeingHandedOut";

// Paid at the store, and not handed out yet.

bool IsGachaOwed(const IMemoryDB& db, i64 detail) {
  return !db.PendingGachas.Naming(ref<GachaDetailMaster>(detail)).empty();
}
bool IsFlashOwed(const IMemoryDB& db, i64 flash) {
  auto isOfIt = [flash](auto& pending) { return pending.FlashMasterId == flash; };
  return db.PendingFlashTiers.First(isOfIt) || db.PendingFlashSegments.First(isOfIt);
}
bool IsFlashStepOwed(const IMemoryDB& db, i64 flash, i32 step) {
  return bool(db.PendingFlashRelays.First(
      [=](auto& pending) { return pending.FlashMasterId == flash && pending.Step == step; }));
}

std::vector<OwedPurchase> Told(const PendingShopProduct& owed, const list<one<ReceivedThing>>& things) {
  return {{owed.ShopProductMasterId.Find(), things}};
}
std::vector<OwedPurchase> Told(const PendingGacha&, const one<GachaRollResult>& draw) {
  std::vector<OwedPurchase> told;
  for (auto* things : {&draw->ReceivedThings, &draw->ReceivedBonusThings, &draw->ReceivedPointRewards}) {
    if (!things->empty()) told.push_back({.Things = *things, .IsDraw = true});
  }
  return told;
}
std::vector<OwedPurchase> Told(const auto&, const list<one<ReceivedThing>>& things) { return {{.Things = things}}; }

}  // namespace

PurchaseService::PurchaseService() {
  db.OnUpdated.Subscribe(owing, [this] {
    if (IsAnythingOwed()) SettleLater();
  });
}

// ---- Handing out
//
// The server keeps what was paid at a store until it has handed it out, and notes each draw and purchase. So the player's
// rows tell whether a call has arrived whose answer was lost. Nobody hears why the server doesn't hand out yet what was
// paid: it comes in any case.

Task<Result<PurchaseService::Things>> PurchaseService::GrantShopProduct(i64 id) {
  auto bought = [this, id] {  // not all products are paid at a store
    auto last = db.ShopProducts.Naming(ref<ShopProductMaster>(id)).First();
    return std::pair(last->BoughtDate, last->BoughtCount);
  };
  auto buy = [this, id] {
    return db.ShopProductsMaster[id]->PlatformProductMasterId ? api.Meanwhile(PostApiShopPurchase, id)
                                                              : api(PostApiShopPurchase, id);
  };
  return lost.Send(buy, [bought, before = bought()] { return bought() > before; });
}

Task<Result<PurchaseService::Things>> PurchaseService::GrantFlash(i64 id) {
  return lost.Send([this, id] { return api.Meanwhile(PostApiFlashesGive, id); },
                   [this, id] { return !IsFlashOwed(db, id); });
}

Task<Result<PurchaseService::Things>> PurchaseService::GrantFlashStep(i64 id, i32 step) {
  return lost.Send([this, id, step] { return api.Meanwhile(PostApiFlashesStepsGive, id, step); },
                   [this, id, step] { return !IsFlashStepOwed(db, id, step); });
}

Task<Result<one<GachaRollResult>>> PurchaseService::GrantGacha(i64 id) {
  auto drawn = [this, id] {
    Instant last{};
    for (auto& draw : db.Gachas.Naming(ref<GachaDetailMaster>(id))) last = std::max(last, draw->RolledAt);
    return last;
  };
  auto draw = [this, id] {
    return IsGachaOwed(db, id) ? api.Meanwhile(PostApiGachasRoll, id) : api(PostApiGachasRoll, id);
  };
  return lost.Send(draw, [drawn, before = drawn()] { return drawn() > before; });
}

/// One after another, and each to its end, also when whoever waits for it leaves. Where the answer was lost, the player's
/// rows tell what it would have.
template <class R>
Task<Result<R>> PurchaseService::HandOut(Grant<R> grant) {
  return game->Granting.Run([this, grant](this auto) -> Task<Result<R>> {
    Holdings before(db);
    auto granted = co_await grant();
    if (!IsLost(granted)) co_return granted;
    auto gains = before.Gains();
    if constexpr (std::same_as<R, Things>) {
      if (!gains.empty()) co_return Result<R>{.Data = std::move(gains)};
      errors.ThrowError(BoughtMeanwhile);
    } else {
      errors.ThrowError(DrawnMeanwhile, [this, gains](this auto) -> Task<> {
        rewards.TellLater(gains);
        co_return;
      });
    }
    co_return granted;
  });
}

template <class R>
Task<Result<R>> PurchaseService::HandOutPaid(Grant<R> grant) {
  return HandOut<R>([grant, player = std::string(db.Users.First()->Code)](this auto) -> Task<Result<R>> {
    Preferences::Set(BeingHandedOut, player);
    auto granted = co_await grant();
    if (granted || IsLost(granted)) Preferences::Remove(BeingHandedOut);
    co_return granted;
  });
}

// ---- Without the store

Task<Result<PurchaseService::Things>> PurchaseService::TakeShopProduct(i64 id) {
  return HandOut<Things>([this, id] { return GrantShopProduct(id); });
}

Task<Result<one<GachaRollResult>>> PurchaseService::DrawGacha(i64 id) {
  return HandOut<one<GachaRollResult>>([this, id] { return GrantGacha(id); });
}

Task<Result<PurchaseService::Things>> PurchaseService::TakeFlashStep(i64 id, i32 step) {
  return HandOut<Things>([this, id, step] {
    return lost.Send([this, id, step] { return api(PostApiFlashesStepsGive, id, step); },
                     [this, id, step] { return HasTaken(id, step); });
  });
}

Task<Result<PurchaseService::Things>> PurchaseService::TakeVipProduct() {
  auto next = [this] { return *db.VipRanks.First()->ProductPurchasableAt; };
  return HandOut<Things>([this, next] {
    return lost.Send([this] { return api(PostApiVipRankPurchase); },
                     [next, before = next()] { return next() > before; });
  });
}

/// No row tells of steps that were free, but their offer does.
Task<bool> PurchaseService::HasTaken(i64 flash, i32 step) {
  auto offers = co_await api(GetApiFlashes);
  if (!offers) throw LoadRefused(offers.Error());
  co_return std::ranges::any_of(*offers, [=](auto& offer) {
    return offer->FlashMasterId == flash && offer->RelaySale && offer->RelaySale->BoughtRelaySaleStep >= step;
  });
}

// ---- Buying

/// What is for sale at the store is paid there first. The store's own window lies over the game meanwhile. What was
/// paid before and never handed out is not paid again.
template <class R>
Task<std::expected<R, PurchaseFailedReason>> PurchaseService::Buy(opt<ref<PlatformProductMaster>> product,
                                                                  std::string icon, std::function<bool()> isPaid,
                                                                  Grant<R> grant) {
  using enum PurchaseFailedReason;
  auto sign = layout.ShowLoading();
  std::optional<ITouchBlockComponent::Guard> block;
  auto leaving = SameGame::WhenOver([&] {  // what hangs goes on, but the title waits for nothing
    block.reset();
    sign.reset();
  });
  SameGame isInGame;
  auto current = game;
  Counted purchase(current->Purchases);
  co_await current->Granting.Over();
  if (product && !isPaid()) {
    block.emplace(touchBlock.Hold(true));
    AtEnd later([&] {  // also for whoever is led elsewhere
      if (isInGame) SettleLater();
    });
    auto paid = co_await platform.Purchase(*product, 1, std::move(icon));
    for (auto& payment : platform.StrandedPayments()) {
      if (payment.PlatformProductMasterId == *product) platform.HasTold(payment);  // by whoever shows why it failed
    }
    if (!paid.IsSuccess()) co_return std::unexpected(static_cast<PurchaseFailedReason>(paid.FailedReason));
    block.reset();
  }
  if (!isInGame) throw Cancelled{};  // the next game hands out what was paid
  auto granted = co_await (product ? HandOutPaid(std::move(grant)) : HandOut(std::move(grant)));
  if (granted) co_return std::move(granted.Data);
  if (!isInGame) throw Cancelled{};
  if (IsLost(granted)) co_return std::unexpected(Lost);
  if (!product) co_return std::unexpected(granted.Error().Reason == FailureReasons::Refused ? ServiceApiError : Lost);
  SettleLater();
  co_return std::unexpected(Unconfirmed);
}

Task<PurchaseResult> PurchaseService::PurchaseShop(i64 shopProductMasterId) {
  auto product = db.ShopProductsMaster[shopProductMasterId];
  if (!product) {
    TellMissing("shop product " + std::to_string(shopProductMasterId));
    co_return std::unexpected(PurchaseFailedReason::CanNotPurchase);
  }
  auto bought = co_await Buy<Things>(
      product->PlatformProductMasterId, IconOf(*product),
      [this, product] { return !db.PendingShopProducts.Naming(product).empty(); },
      [this, shopProductMasterId] { return GrantShopProduct(shopProductMasterId); });
  if (bought) ThankForPurchase();
  co_return bought;
}

Task<PurchaseGachaResult> PurchaseService::PurchaseGacha(i64 productMasterId, i64 gachaDetailMasterId) {
  auto icon = LoadGachaProductIconTexture(db.GachaDetailsMaster[gachaDetailMasterId]->PlatformLogoAssetId);
  return Buy<one<GachaRollResult>>(
      productMasterId, std::move(icon), [this, gachaDetailMasterId] { return IsGachaOwed(db, gachaDetailMasterId); },
      [this, gachaDetailMasterId] { return GrantGacha(gachaDetailMasterId); });
}

Task<PurchaseResult> PurchaseService::PurchaseFlashSale(i64 productMasterId, i64 flashMasterId, std::string assetId) {
  return Buy<Things>(
      productMasterId, LoadShopProductIconTexture(assetId),
      [this, flashMasterId] { return IsFlashOwed(db, flashMasterId); },
      [this, flashMasterId] { return GrantFlash(flashMasterId); });
}

Task<PurchaseResult> PurchaseService::PurchaseFlashRelay(i64 productMasterId, i64 flashMasterId, i32 step,
                                                         std::string assetId) {
  return Buy<Things>(
      productMasterId, LoadShopProductIconTexture(assetId),
      [this, flashMasterId, step] { return IsFlashStepOwed(db, flashMasterId, step); },
      [this, flashMasterId, step] { return GrantFlashStep(flashMasterId, step); });
}

void PurchaseService::ThankForPurchase() {
  constexpr std::array lines{AssetIds::ShopNaviVoice1, AssetIds::ShopNaviVoice2, AssetIds::ShopNaviVoice3};
  audio.PlayVoice(AcquireSystemVoiceKey(lines[Random::Index(lines.size())])).Forget();
}

// ---- What is still owed

/// Each row that is still owed once nothing else is being handed out: whoever left home a moment ago has asked for it, too.
/// The server's answers take the rows away, and what is left when the player leaves is for the next game.
template <class R, class Row, class GrantOf>
Task<bool> PurchaseService::GrantPending(std::shared_ptr<Game> current, const MemoryTable<Row>& pending, Show show,
                                         GrantOf grantOf) {
  bool isAny = false;
  for (auto& row : std::vector<one<Row>>(pending.begin(), pending.end())) {
    co_await current->Granting.Over();
    if (current != game || current->Purchases || !pending[row->Id]) continue;
    auto granted = co_await HandOutPaid<R>([grantOf, row] { return grantOf(*row); });
    isAny |= granted || IsLost(granted);  // then the player has been told
    if (granted) std::ranges::for_each(Told(*row, granted.Data), show);
  }
  co_return isAny;
}

Task<bool> PurchaseService::GrantAll(bool withDraws, Show show) {
  auto current = game;
  bool isAny = co_await platform.ProcessPendingTransactions();
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashRelays, show, [this](auto& relay) {
    return GrantFlashStep(relay.FlashMasterId, relay.Step);
  });
  auto giveFlash = [this](auto& sale) { return GrantFlash(sale.FlashMasterId); };
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashSegments, show, giveFlash);
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashTiers, show, giveFlash);
  isAny |= co_await GrantPending<Things>(current, db.PendingShopProducts, show, [this](auto& product) {
    return GrantShopProduct(product.ShopProductMasterId);
  });
  if (withDraws) {
    isAny |= co_await GrantPending<one<GachaRollResult>>(
        current, db.PendingGachas, show, [this](auto& draw) { return GrantGacha(draw.GachaDetailMasterId); });
  }
  co_return isAny;
}

Task<bool> PurchaseService::HandOutOwed(Show show) {
  auto current = game;
  current->HasArrived = true;
  SettleLater();  // also what hangs now
  bool isAny = co_await GrantAll(true, std::move(show));
  current->AreDrawsLate = !db.PendingGachas.empty();
  SettleLater();
  co_return isAny;
}

// ---- What comes later

/// Draws wait for home, where their students have a stage, and come by themselves only when they could not come there.
bool PurchaseService::IsAnythingOwed() const {
  return (game->AreDrawsLate && !db.PendingGachas.empty()) || !db.PendingFlashRelays.empty() ||
         !db.PendingFlashSegments.empty() || !db.PendingFlashTiers.empty() || !db.PendingShopProducts.empty();
}

/// It is no longer owed, and nobody has heard the answer.
bool PurchaseService::HasMissedAny() const {
  auto player = Preferences::Get(BeingHandedOut);
  return !player.empty() && player == db.Users.First()->Code && !IsAnythingOwed() && db.PendingGachas.empty() &&
         game->Granting.AreOver();
}

void PurchaseService::SettleLater() {
  if (!game->HasArrived || settling.IsRunning()) return;
  if (!IsAnythingOwed() && !platform.IsPaymentUnsure() && !HasMissedAny()) return;
  settling.Run([this] { return AskAgainUntil([this] { return Settle(); }); }).Forget();
}

/// Wherever the player is by then, they are told like of everything that comes by itself.
Task<bool> PurchaseService::Settle() {
  auto tell = [this](OwedPurchase purchase) { TellOf(std::move(purchase)); };
  co_await OnItsOwn(GrantAll(game->AreDrawsLate, tell));  // whoever leaves meanwhile hears of it all the same
  if (HasMissedAny()) {
    Preferences::Remove(BeingHandedOut);
    if (!missed.HaveCome()) errors.ThrowError(BoughtBefore);
  }
  co_return !IsAnythingOwed() && !platform.IsPaymentUnsure();
}

void PurchaseService::TellOf(OwedPurchase purchase) {
  if (purchase.IsDraw) return rewards.TellLater(std::move(purchase.Things));
  notifications.Tell([purchase](auto& from) { return OpenOwedPurchaseWindow(from, purchase); }).Forget();
  bool isSignedOut = platform.Token().empty();  // and asks for it on the way back
  if (purchase.Product->LoginBonusMasterId && !isSignedOut) TellOfToday().Forget();
}

/// A pass for every day pays for this one at once.
Task<> PurchaseService::TellOfToday() {
  auto stamped = co_await stamps.Receive();
  for (auto& result : *stamped) {
    auto bonus = db.LoginBonuses[result->LoginBonusId];
    if (bonus) notifications.Tell([bonus](auto& from) { return OpenLoginBonusWindow(from, *bonus, true); }).Forget();
  }
}
