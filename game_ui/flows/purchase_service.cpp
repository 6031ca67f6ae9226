#include "game_ui/flows/purchase_service.h"

#include <array>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/gacha.h"
#include "api/records/item.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "assets/textures.h"
#include "base/random.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/missing_data.h"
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

/// Paid at the store, and not handed out yet.
template <class Row, class Id>
bool IsOwed(const MemoryTable<Row>& pending, Id Row::* field, i64 id) {
  return bool(pending.First([&](auto& row) { return row.*field == id; }));
}

}  // namespace

/// What is for sale at the store is paid there first. The store's own window lies over the game meanwhile. What was
/// paid before and never handed out is not paid again.
template <class R, class... A>
Task<std::expected<R, PurchaseFailedReason>> PurchaseService::Buy(opt<ref<PlatformProductMaster>> product,
                                                                  std::string icon, std::function<bool()> isPaid,
                                                                  const Op<R(A...)>& grant,
                                                                  std::type_identity_t<A>... arguments) {
  struct Purchase {
    int& underWay;
    explicit Purchase(int& underWay) : underWay(underWay) { ++underWay; }
    ~Purchase() { --underWay; }
  } purchase(purchases);
  co_await granting.Over();
  if (product && !isPaid()) {
    auto block = touchBlock.Hold(true);
    auto paid = co_await platform.Purchase(*product, 1, std::move(icon));
    if (!paid.IsSuccess()) co_return std::unexpected(static_cast<PurchaseFailedReason>(paid.FailedReason));
  }
  auto granted = co_await api(grant, arguments...);
  if (!granted) {
    using enum PurchaseFailedReason;
    co_return std::unexpected(granted.StatusCode ? ServiceApiError : Unconfirmed);
  }
  co_return std::move(granted.Data);
}

Task<PurchaseResult> PurchaseService::PurchaseShop(i64 shopProductMasterId) {
  auto product = db.ShopProductsMaster[shopProductMasterId];
  if (!product) {
    TellMissing("shop product " + std::to_string(shopProductMasterId));
    co_return std::unexpected(PurchaseFailedReason::CanNotPurchase);
  }
  auto isPaid = [this, product] { return !db.PendingShopProducts.Naming(product).empty(); };
  auto bought = co_await Buy(product->PlatformProductMasterId, IconOf(*product), isPaid, PostApiShopPurchase,
                             shopProductMasterId);
  if (bought) ThankForPurchase();
  co_return bought;
}

Task<PurchaseGachaResult> PurchaseService::PurchaseGacha(i64 productMasterId, i64 gachaDetailMasterId) {
  auto icon = LoadGachaProductIconTexture(db.GachaDetailsMaster[gachaDetailMasterId]->PlatformLogoAssetId);
  auto isPaid = [this, gachaDetailMasterId] {
    return IsOwed(db.PendingGachas, &PendingGacha::GachaDetailMasterId, gachaDetailMasterId);
  };
  return Buy(productMasterId, std::move(icon), isPaid, PostApiGachasRoll, gachaDetailMasterId);
}

Task<PurchaseResult> PurchaseService::PurchaseFlashSale(i64 productMasterId, i64 flashMasterId, std::string assetId) {
  auto isPaid = [this, flashMasterId] {
    return IsOwed(db.PendingFlashTiers, &PendingFlashTier::FlashMasterId, flashMasterId) ||
           IsOwed(db.PendingFlashSegments, &PendingFlashSegment::FlashMasterId, flashMasterId);
  };
  return Buy(productMasterId, LoadShopProductIconTexture(assetId), isPaid, PostApiFlashesGive, flashMasterId);
}

Task<PurchaseResult> PurchaseService::PurchaseFlashRelay(i64 productMasterId, i64 flashMasterId, i32 step,
                                                         std::string assetId) {
  auto isPaid = [this, flashMasterId, step] {
    return bool(db.PendingFlashRelays.First(
        [&](auto& relay) { return relay.FlashMasterId == flashMasterId && relay.Step == step; }));
  };
  return Buy(productMasterId, LoadShopProductIconTexture(assetId), isPaid, PostApiFlashesStepsGive, flashMasterId,
             step);
}

void PurchaseService::ThankForPurchase() {
  constexpr std::array lines{AssetIds::ShopNaviVoice1, AssetIds::ShopNaviVoice2, AssetIds::ShopNaviVoice3};
  audio.PlayVoice(AcquireSystemVoiceKey(lines[Random::Index(lines.size())])).Forget();
}

// ---- What is still owed

/// Also for players who leave meanwhile.
Task<> PurchaseService::Tell(Task<Result<list<one<ReceivedThing>>>> granting) {
  auto granted = co_await std::move(granting);
  if (!granted.Data.empty()) co_await OpenRewardModalWindow(navigator, {.ReceivedThings = std::move(granted.Data)});
}

/// The server's answers take the rows away.
template <class Row, class Grant>
Task<bool> PurchaseService::GrantPending(const MemoryTable<Row>& pending, Grant grant) {
  std::vector<one<Row>> owed(pending.begin(), pending.end());
  bool wasOwed = false;
  for (auto& row : owed) {
    co_await granting.Over();  // whoever left home a moment ago has asked for it, too
    if (purchases || !pending[row->Id]) continue;
    co_await OnItsOwn(Tell(granting.Run([grant, row] { return grant(*row); })));
    wasOwed = true;
  }
  co_return wasOwed;
}

Task<bool> PurchaseService::ProcessPendingFlashRelays() {
  return GrantPending(db.PendingFlashRelays,
                      [this](auto& relay) { return api(PostApiFlashesStepsGive, relay.FlashMasterId, relay.Step); });
}
Task<bool> PurchaseService::ProcessPendingFlashSegments() {
  return GrantPending(db.PendingFlashSegments,
                      [this](auto& sale) { return api(PostApiFlashesGive, sale.FlashMasterId); });
}
Task<bool> PurchaseService::ProcessPendingFlashTiers() {
  return GrantPending(db.PendingFlashTiers, [this](auto& sale) { return api(PostApiFlashesGive, sale.FlashMasterId); });
}
Task<bool> PurchaseService::ProcessPendingShopProducts() {
  return GrantPending(db.PendingShopProducts,
                      [this](auto& product) { return api(PostApiShopPurchase, product.ShopProductMasterId); });
}

Task<std::vector<one<GachaRollResult>>> PurchaseService::ProcessPendingGachas() {
  std::vector<one<PendingGacha>> owed(db.PendingGachas.begin(), db.PendingGachas.end());
  std::vector<one<GachaRollResult>> rolls;
  for (auto& gacha : owed) {
    if (purchases || !db.PendingGachas[gacha->Id]) continue;
    auto rolled = co_await api(PostApiGachasRoll, gacha->GachaDetailMasterId);
    if (rolled.Data) rolls.push_back(rolled.Data);
  }
  co_return rolls;
}
