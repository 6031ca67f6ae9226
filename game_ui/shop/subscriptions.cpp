#include "game_ui/shop/subscriptions.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/exchange.h"
#include "api/records/item.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "app/application_configuration.h"
#include "assets/text_videos.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/price.h"
#include "game_ui/shop/shop.h"
#include "game_ui/shop/shop_parts.h"
#include "game_ui/shop/shop_rules.h"
#include "ui_framework/views.h"

namespace {

constexpr i64 Offers[] = {1, 2};  // the small subscription and the large one

one<Subscription> HeldOf(const IMemoryDB& db, i64 subscriptionMasterId) {
  return db.Subscriptions.Naming(ref<SubscriptionMaster>(subscriptionMasterId)).First([](auto& held) {
    return !held.IsClosed;
  });
}

/// The platform has a page for each kind of device.
std::string PageOf(const PlatformSubscriptionMaster& offer) {
  switch (ThisPlatform()) {
    case RunningPlatform::DesktopPlayer: return std::string(offer.VantorClientNormalUrl);
    case RunningPlatform::Browser:
    case RunningPlatform::WindowsEditor: return std::string(offer.VantorWebGlNormalUrl);
    case RunningPlatform::Android: return std::string(offer.VantorAndroidNormalUrl);
    default: return "";
  }
}

}  // namespace

void ShopSubscriptions::Refresh() {
  Content content;
  auto exchange = db.ExchangesMaster.First([](auto& row) { return row.Type == ExchangeTypes::Subscription; });
  exchangeItem = *db.ExchangeThingsMaster.Naming(exchange).First()->RequiredItemMasterId;
  if (exchangeItem) {
    content.ItemPicture = LoadItemIconTexture(db.ItemsMaster[exchangeItem]->AssetId);
    content.StockText = ToUiString(StockOf(db, exchangeItem));
  } else {
    TellMissing("the item of the subscription exchange");
  }
  for (auto id : Offers) {
    auto offer = db.PlatformSubscriptionsMaster[id];
    if (offer && !db.SubscriptionsMaster.Naming(offer).empty()) content.Panels.push_back(PanelOf(*offer));
  }
  View = std::move(content);
}

ShopSubscriptions::Panel ShopSubscriptions::PanelOf(const PlatformSubscriptionMaster& offer) const {
  auto subscription = db.SubscriptionsMaster.Naming(ref<PlatformSubscriptionMaster>(offer.Id)).First();
  auto held = HeldOf(db, subscription->Id);
  ProductPrice price{CurrencyTypes::Unknown, offer.Price};
  Panel panel{.SubscriptionMasterId = subscription->Id,
              .PlatformSubscriptionMasterId = offer.Id,
              .Name = std::string(subscription->Name),
              .Picture = LoadShopShochikubaiThumbnailTexture(subscription->AssetId),
              .PriceText = price.Text(),
              .PriceIcon = price.Picture(),
              .DaysText = std::to_string(subscription->DaysOfAvailable) + "日間",
              .IsActive = bool(held)};
  for (auto& reward : db.SubscriptionRewardsMaster.Naming(subscription)) {
    panel.Benefits.emplace_back(reward->Description);
  }
  if (held) {
    auto end = held->StartedAt + std::chrono::days(subscription->DaysOfAvailable);
    panel.RemainingText = "あと" + GetFormattedTimeUntilTarget(time.Now(), end, {.UnitCount = 1});
  }
  return panel;
}

Task<> ShopSubscriptions::SelectProduct(std::size_t place) {
  if (place >= View->Panels.size()) co_return;
  auto panel = View->Panels[place];
  if (panel.IsActive) co_return toast.ThrowWarning("購入済みのサブスクリプションです");
  if (!co_await Open(navigator, SubscriptionPurchaseConfirmationWindowArgs{panel.SubscriptionMasterId})) co_return;
  OpenWebPage(toast, PageOf(*db.PlatformSubscriptionsMaster[panel.PlatformSubscriptionMasterId]));
}

Task<> ShopSubscriptions::OpenItemDetailWindow() {
  if (!exchangeItem) co_return;
  co_await ::OpenItemDetailWindow(
      navigator, {.ThingType = ThingTypes::Item, .ThingId = exchangeItem, .JumpFrom = JumpTypes::Shop});
}

Task<> ShopSubscriptions::MoveToExchange() { return MoveTo(navigator, ExchangeFor(ExchangeTypes::Subscription)); }

// ---- What there is to know before

namespace {

class SubscriptionPurchaseConfirmationWindowController : public ModalController<bool> {
  ITextAssetProvider& texts = Given();

 public:
  Task<> Show(const SubscriptionPurchaseConfirmationWindowArgs& args) {
    Frame = QuestionFrame("購入確認", "購入ページへ");
    auto precaution = texts.LoadSubscriptionData("Precaution");
    Detail = (co_await texts.LoadSubscriptionData(std::to_string(args.SubscriptionMasterId))).value_or("");
    Precaution = (co_await std::move(precaution)).value_or("");
  }
  void Press(ModalFrameButtonTypes button) { Close(button == ModalFrameButtonTypes::Ok); }

  Property<std::string> Detail, Precaution;
  FIELDS_OF(ModalController, Detail, Precaution)
};

}  // namespace

void RegisterShopSubscriptions(Scope& root) {
  AddWindow<SubscriptionPurchaseConfirmationWindowController, SubscriptionPurchaseConfirmationWindowArgs>(
      root, "game_ui/shop/SubscriptionPurchaseConfirmationWindow.qml", {.SubscriptionMasterId = 1});
}
