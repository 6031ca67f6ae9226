/*
 * Narrows the banner table step by step into what screens draw. `AcquireBanners` keeps the banners
 * for this device that are open and not yet owned, the quest top takes the event banners from
 * these, and the header drops those whose quests have closed. Nothing is kept between calls, so a
 * purchase or a passed date shows at the next one. What cannot be matched to a device or an event
 * group is told through `TellMissing` and left out.
 */
#include "game_ui/services/banner_service.h"

#include <algorithm>

#include "api/records/event.h"
#include "api/records/home.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "app/application_configuration.h"
#include "base/text_format.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/period.h"

namespace {

// Two platforms decide by themselves; only the third asks the build for its device, where a PC
// counts as web. Whatever is not listed gives none, and then no banners at all.
opt<DeviceFlags> DeviceOf(const IApplicationConfiguration& build) {
  if (build.GamePlatform == GamePlatforms::GooglePlay) return DeviceFlags::GooglePlay;
  if (build.GamePlatform == GamePlatforms::AppStore) return DeviceFlags::AppStore;
  if (build.GamePlatform != GamePlatforms::Vantor) return {};
  switch (build.GameDevice()) {
    case GameDevices::Pc: return DeviceFlags::Web;
    case GameDevices::Sp: return DeviceFlags::Sp;
    case GameDevices::Client: return DeviceFlags::Client;
    default: return {};
  }
}

/// What the player has already is not advertised.
bool IsOwned(const IMemoryDB& db, const BannerMaster& banner) {
  if (!banner.JumpTargetId) return false;
  auto target = *banner.JumpTargetId;
  if (banner.JumpType == JumpTypes::LimitedTimeShop) {
    return bool(db.ShopProducts.First([&](auto& bought) { return bought.ShopProductMasterId == target; }));
  }
  if (banner.JumpType == JumpTypes::Subscription) {
    // A closed subscription does not count as owned, so its banner can show again.
    return bool(db.Subscriptions.First(
        [&](auto& subscription) { return subscription.SubscriptionMasterId == target && !subscription.IsClosed; }));
  }
  return false;
}

std::string TimeLeft(Instant now, Instant end) { return "あと" + GetFormattedTimeUntilTarget(now, end); }

}  // namespace

std::vector<BannerArgs> BannerService::AcquireBanners() const {
  auto device = DeviceOf(build);
  if (!device) {
    TellMissing("banners for this kind of device");
    return {};
  }
  // Read once, so that opening times and the time left are measured from the same instant for all
  // banners.
  auto now = time.Now();
  std::vector<one<BannerMaster>> shown;
  for (auto banner : db.BannersMaster) {
    if (Has(banner->VisibleRatingFlags, RatingFlags::ShowNormal) && Has(banner->VisibleDeviceFlags, *device) &&
        IsOpen(*banner, now, Bounds::None) && !IsOwned(db, *banner)) {
      shown.push_back(banner);
    }
  }
  // Stable, so that banners with the same `Order` stay as the table has them.
  std::ranges::stable_sort(shown, {}, [](auto& banner) { return banner->Order; });

  std::vector<BannerArgs> banners;
  for (auto& banner : shown) {
    banners.push_back({.Id = banner->Id,
                       .Type = banner->JumpType,
                       .AssetId = banner->ImageStaticPath,
                       .ExpireDate = banner->EndDate ? TimeLeft(now, *banner->EndDate) : "",
                       .TargetValue = banner->JumpTargetId ? std::optional(*banner->JumpTargetId) : std::nullopt});
  }
  return banners;
}

/// An event that the game's data lack has nowhere to lead to.
std::vector<BannerArgs> BannerService::AcquireEventBannersForQuestTop() const {
  auto now = time.Now();
  std::vector<BannerArgs> events;
  for (auto& banner : AcquireBanners()) {
    if (banner.Type != JumpTypes::EventTop) continue;
    auto event = db.EventGroupsMaster[banner.TargetValue.value_or(0)];
    if (!event) {
      TellMissing("event group for the banner " + std::to_string(banner.Id));
      continue;
    }
    // Counts down to the close of the quests first, then to the end of the event. With quests
    // until the 10th and an end on the 17th, the 8th shows two days and the 12th shows five.
    banner.ExpireDate = TimeLeft(now, event->QuestCloseDate > now ? event->QuestCloseDate : event->EndDate);
    events.push_back(std::move(banner));
  }
  return events;
}

std::vector<BannerArgs> BannerService::AcquireEventBannersForHeader() const {
  auto events = AcquireEventBannersForQuestTop();
  // The group is read without a check because the call above has dropped banners whose group was
  // not found. Quests that close exactly now are closed here too, as in the comparison above.
  std::erase_if(events,
                [&](auto& banner) { return db.EventGroupsMaster[*banner.TargetValue]->QuestCloseDate <= time.Now(); });
  return events;
}
