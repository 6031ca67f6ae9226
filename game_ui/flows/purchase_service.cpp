#include "game_ui/flows/purchase_service.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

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
#include "game_ui/kit/text_modal.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/products.h"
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

/// Like all news, it waits until the player has read it, also on the way through the title.
NewsWindow Word(std::string_view text) {
  return [text = std::string(text)](IGameNavigator& from) { return Tell(from, text); };
}

// What was paid at the store, by a name that the device can keep.

std::string NameOf(const PendingShopProduct& product) {
  return fmt::format("Product {}", i64(product.ShopProductMasterId));
}
std::string NameOf(const PendingGacha& draw) { return fmt::format("Gacha {}", i64(draw.GachaDetailMasterId)); }
std::string NameOf(const PendingFlashRelay& relay) {
  return fmt::format("Flash {}, step {}", relay.FlashMasterId, relay.Step);
}
std::string NameOf(const auto& sale) { return fmt::format("Flash {}", sale.FlashMasterId); }

/// All of it that has not been handed out yet.
std::set<std::string> OwedBy(const IMemoryDB& db) {
  std::set<std::string> owed;
  auto add = [&](auto&... pending) {
    (std::ranges::for_each(pending, [&](auto row) { owed.insert(NameOf(*row)); }), ...);
  };
  add(db.PendingShopProducts, db.PendingGachas, db.PendingFlashRelays, db.PendingFlashSegments, db.PendingFlashTiers);
  return owed;
}
bool IsOwed(const IMemoryDB& db, const auto& paid) { return OwedBy(db).contains(NameOf(paid)); }

/// A note for each thing that was paid for, from when the server hands it out until the player has read of it. The program
/// may end before.
std::string NotesFor(const IMemoryDB& db) { return fmt::format("BeingHandedOut/{}/", db.Users.First()->Code); }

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
  auto answer = co_await lost.Send(buy, [bought, before = bought()] { return bought() > before; });
  if (IsLost(answer) && IsPass(*db.ShopProductsMaster[id])) co_return {};  // which would have told nothing more
  co_return answer;
}

Task<Result<PurchaseService::Things>> PurchaseService::GrantFlash(i64 id) {
  return lost.Send([this, id] { return api.Meanwhile(PostApiFlashesGive, id); },
                   [this, id] { return !IsOwed(db, PendingFlashTier{.FlashMasterId = id}); });
}

Task<Result<PurchaseService::Things>> PurchaseService::GrantFlashStep(i64 id, i32 step) {
  return lost.Send([this, id, step] { return api.Meanwhile(PostApiFlashesStepsGive, id, step); },
                   [this, id, step] { return !IsOwed(db, PendingFlashRelay{.FlashMasterId = id, .Step = step}); });
}

Task<Result<one<GachaRollResult>>> PurchaseService::GrantGacha(i64 id) {
  auto drawn = [this, id] {
    Instant last{};
    for (auto& draw : db.Gachas.Naming(ref<GachaDetailMaster>(id))) last = std::max(last, draw->RolledAt);
    return last;
  };
  auto draw = [this, id] {
    bool isPaid = IsOwed(db, PendingGacha{.GachaDetailMasterId = id});
    return isPaid ? api.Meanwhile(PostApiGachasRoll, id) : api(PostApiGachasRoll, id);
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
      notifications.Tell(Word(BoughtMeanwhile)).Forget();
    } else {
      notifications.Tell(Word(DrawnMeanwhile)).Forget();
      rewards.TellLater(std::move(gains));
    }
    co_return granted;
  });
}

template <class R>
Task<Result<R>> PurchaseService::HandOutPaid(std::string name, Grant<R> grant, std::function<bool()> isRead) {
  return HandOut<R>([this, grant, isRead, note = NotesFor(db) + name](this auto) -> Task<Result<R>> {
    Preferences::Set(note, "1");
    SamePlayer isTheirs;
    auto granted = co_await grant();
    auto isTold = isRead;
    // The news may tell of it then, in place of whoever has asked.
    if (IsLost(granted)) isTold = [this, isRead] { return isRead() && !notifications.HasPending(); };
    if (isTheirs && (granted || IsLost(granted))) reading.Start(ForgetWhen(isTold, note));
    co_return granted;
  });
}

Task<> PurchaseService::ForgetWhen(std::function<bool()> isRead, std::string note) {
  unread.insert(note);
  co_await NextFrame();  // whoever has asked for it shows it now
  co_await Until(isRead);
  unread.erase(note);
  Preferences::Remove(note);
}

/// Whoever shows what came of a purchase holds back all other news meanwhile, and what comes by itself is one of them.
bool PurchaseService::IsNewsRead() const { return notifications.Enabled() && !notifications.HasPending(); }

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
                                                                  std::string icon, std::string name, Grant<R> grant) {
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
  if (!isInGame) throw Cancelled{};  // whoever has left buys nothing
  if (product && !OwedBy(db).contains(name)) {
    block.emplace(touchBlock.Hold(true));
    AtEnd later([&] {  // also for whoever is led elsewhere
      if (isInGame) SettleLater();
    });
    auto paid = co_await platform.Purchase(*product, 1, std::move(icon));
    if (!isInGame) throw Cancelled{};  // the next game hands out what was paid, and tells what could not be
    for (auto& payment : platform.StrandedPayments()) {
      if (payment.PlatformProductMasterId == *product) platform.HasTold(payment);  // by whoever shows why it failed
    }
    if (!paid.IsSuccess()) co_return std::unexpected(static_cast<PurchaseFailedReason>(paid.FailedReason));
    block.reset();
  }
  auto granted = co_await (product ? HandOutPaid(std::move(name), std::move(grant), [this] { return IsNewsRead(); })
                                   : HandOut(std::move(grant)));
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
  auto bought = co_await Buy<Things>(product->PlatformProductMasterId, IconOf(*product),
                                     NameOf(PendingShopProduct{.ShopProductMasterId = shopProductMasterId}),
                                     [this, shopProductMasterId] { return GrantShopProduct(shopProductMasterId); });
  if (bought) ThankForPurchase();
  co_return bought;
}

Task<PurchaseGachaResult> PurchaseService::PurchaseGacha(i64 productMasterId, i64 gachaDetailMasterId) {
  auto icon = LoadGachaProductIconTexture(db.GachaDetailsMaster[gachaDetailMasterId]->PlatformLogoAssetId);
  return Buy<one<GachaRollResult>>(productMasterId, std::move(icon),
                                   NameOf(PendingGacha{.GachaDetailMasterId = gachaDetailMasterId}),
                                   [this, gachaDetailMasterId] { return GrantGacha(gachaDetailMasterId); });
}

Task<PurchaseResult> PurchaseService::PurchaseFlashSale(i64 productMasterId, i64 flashMasterId, std::string assetId) {
  return Buy<Things>(productMasterId, LoadShopProductIconTexture(assetId),
                     NameOf(PendingFlashTier{.FlashMasterId = flashMasterId}),
                     [this, flashMasterId] { return GrantFlash(flashMasterId); });
}

Task<PurchaseResult> PurchaseService::PurchaseFlashRelay(i64 productMasterId, i64 flashMasterId, i32 step,
                                                         std::string assetId) {
  return Buy<Things>(productMasterId, LoadShopProductIconTexture(assetId),
                     NameOf(PendingFlashRelay{.FlashMasterId = flashMasterId, .Step = step}),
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
Task<bool> PurchaseService::GrantPending(std::shared_ptr<Game> current, const MemoryTable<Row>& pending, Teller teller,
                                         GrantOf grantOf) {
  bool isAny = false;
  for (auto& row : std::vector<one<Row>>(pending.begin(), pending.end())) {
    co_await current->Granting.Over();
    if (current != game || current->Purchases || !pending[row->Id]) continue;
    auto granted = co_await HandOutPaid<R>(NameOf(*row), [grantOf, row] { return grantOf(*row); }, teller.HasTold);
    isAny |= granted || IsLost(granted);  // then the player is told
    if (granted) std::ranges::for_each(Told(*row, granted.Data), teller.Tell);
  }
  co_return isAny;
}

Task<bool> PurchaseService::GrantAll(bool withDraws, Teller teller) {
  auto current = game;
  bool isAny = co_await platform.ProcessPendingTransactions();
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashRelays, teller, [this](auto& relay) {
    return GrantFlashStep(relay.FlashMasterId, relay.Step);
  });
  auto giveFlash = [this](auto& sale) { return GrantFlash(sale.FlashMasterId); };
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashSegments, teller, giveFlash);
  isAny |= co_await GrantPending<Things>(current, db.PendingFlashTiers, teller, giveFlash);
  isAny |= co_await GrantPending<Things>(current, db.PendingShopProducts, teller, [this](auto& product) {
    return GrantShopProduct(product.ShopProductMasterId);
  });
  if (withDraws) {
    isAny |= co_await GrantPending<one<GachaRollResult>>(
        current, db.PendingGachas, teller, [this](auto& draw) { return GrantGacha(draw.GachaDetailMasterId); });
  }
  co_return isAny;
}

Task<bool> PurchaseService::HandOutOwed() {
  auto current = game;
  current->HasArrived = true;
  SettleLater();  // also what hangs now
  Teller home{.Tell = [this](auto purchase) { ForHome.push_back(std::move(purchase)); },
              .HasTold = [this] { return ForHome.empty(); }};
  bool isAny = co_await GrantAll(true, std::move(home));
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

/// The notes of what is no longer owed, and nobody tells: the answer was missed, or the program has ended since.
std::vector<std::string> PurchaseService::Missed() const {
  std::vector<std::string> missed;
  if (!game->Granting.AreOver()) return missed;
  auto notes = NotesFor(db);
  auto owed = OwedBy(db);
  for (auto& name : Preferences::Below(notes)) {
    if (!owed.contains(name) && !unread.contains(notes + name)) missed.push_back(notes + name);
  }
  return missed;
}

void PurchaseService::SettleLater() {
  if (!game->HasArrived || settling.IsRunning()) return;
  if (!IsAnythingOwed() && !platform.IsPaymentUnsure() && Missed().empty()) return;
  settling.Run([this] { return AskAgainUntil([this] { return Settle(); }); }).Forget();
}

/// Wherever the player is by then, they are told like of everything that comes by itself.
Task<bool> PurchaseService::Settle() {
  Teller anywhere{.Tell = [this](auto purchase) { TellOf(std::move(purchase)); },
                  .HasTold = [this] { return IsNewsRead(); }};
  auto granting = GrantAll(game->AreDrawsLate, std::move(anywhere));
  co_await OnItsOwn(granting);  // whoever leaves meanwhile hears of it all the same
  if (auto notes = Missed(); !notes.empty()) {
    if (!missed.HaveCome()) notifications.Tell(Word(BoughtBefore)).Forget();
    for (auto& note : notes) reading.Start(ForgetWhen([this] { return IsNewsRead(); }, note));
  }
  co_return !IsAnythingOwed() && !platform.IsPaymentUnsure();
}

void PurchaseService::TellOf(OwedPurchase purchase) {
  if (purchase.IsDraw) return rewards.TellLater(std::move(purchase.Things));
  notifications.Tell([purchase](auto& from) { return OpenOwedPurchaseWindow(from, purchase); }).Forget();
  bool isForHome = platform.Token().empty() || stamps.AreDue();  // which then asks for all that a day brings
  if (purchase.Product->LoginBonusMasterId && !isForHome) TellOfToday().Forget();
}

/// A pass for every day pays for this one at once.
Task<> PurchaseService::TellOfToday() {
  auto stamped = co_await stamps.Receive();
  std::vector<Task<>> reading;
  for (auto& result : *stamped) {
    auto bonus = db.LoginBonuses[result->LoginBonusId];
    if (!bonus) continue;
    reading.push_back(notifications.Tell([bonus](auto& from) { return OpenLoginBonusWindow(from, *bonus, true); }));
  }
  co_await WhenAll(std::move(reading));
  stamps.HaveBeenRead();
}
