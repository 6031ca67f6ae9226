#include "game_ui/gacha/offers.h"

#include <algorithm>
#include <array>
#include <limits>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/period.h"
#include "game_ui/services/unlock_function_service.h"

using enum GachaTypes;

namespace {

/// These have a film behind them, in which everything stands that others say by a logo.
bool HasFilm(GachaTypes type) {
  return type == Normal || type == PickUp || type == LimitedPickUp || type == PaidPickup;
}

bool IsLimited(opt<i32> limit) { return limit && *limit >= 1; }

std::string EndDateText(opt<Instant> end) {
  if (!end) return "";
  auto date = GameDate::From(*end);
  return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}まで", date.Year, date.Month, date.Day, date.Hour, date.Minute);
}

}  // namespace

GachaBackgroundViewModel BackgroundOf(const GachaMaster& gacha) {
  return {.Type = HasFilm(gacha.Type) ? GachaBackgroundTypes::Video : GachaBackgroundTypes::DirectAssetTexture,
          .AssetId = gacha.BackgroundAssetId};
}

std::vector<i64> WishesOf(const GachaWish& w) {
  std::vector<i64> wishes;
  for (auto* place :
       {&w.AggressiveCharacterMasterId1, &w.AggressiveCharacterMasterId2, &w.AggressiveCharacterMasterId3,
        &w.AggressiveCharacterMasterId4, &w.SmartCharacterMasterId1, &w.SmartCharacterMasterId2,
        &w.SmartCharacterMasterId3, &w.SmartCharacterMasterId4, &w.ShyCharacterMasterId1, &w.ShyCharacterMasterId2,
        &w.ShyCharacterMasterId3, &w.ShyCharacterMasterId4, &w.CuteCharacterMasterId1, &w.CuteCharacterMasterId2,
        &w.CuteCharacterMasterId3, &w.CuteCharacterMasterId4}) {
    wishes.push_back(**place);
  }
  return wishes;
}

// ---- How often

bool RollCount::CanRoll() const {
  if (IsLimited(DailyLimit)) return Count < *DailyLimit;
  return !IsLimited(OverallLimit) || Count < *OverallLimit;
}

/// A draw that is limited by the day is judged by that alone.
RollCount GachaOffers::CountOf(const GachaDetailMaster& detail) const {
  auto start = time.StartOfDay(), end = time.NextDailyResetTime();
  bool isDaily = IsLimited(detail.DailyRollLimit);
  RollCount count;
  if (isDaily) count.DailyLimit = detail.DailyRollLimit;
  else count.OverallLimit = detail.OverallRollLimit;
  for (auto& roll : db.Gachas.Naming(ref<GachaDetailMaster>(detail.Id))) {
    if (!isDaily || (roll->RolledAt >= start && roll->RolledAt < end)) ++count.Count;
  }
  return count;
}

// ---- What there is

std::vector<GachaBannerCardArgs> GachaOffers::Banners(opt<i64> wanted) const {
  std::vector<one<GachaMaster>> open;
  for (auto gacha : db.GachasMaster) {
    if (gacha->Type == Tutorial || !IsOpen(*gacha, time.Now(), Bounds::Both)) continue;
    auto details = db.GachaDetailsMaster.GetByGachaMasterId[gacha->Id];
    auto canRoll = [&](auto& detail) { return CountOf(*detail).CanRoll(); };
    if (!gacha->IsLimitCountInvisible || std::ranges::any_of(details, canRoll)) open.push_back(gacha);
  }
  std::ranges::stable_sort(open, {}, [](auto& gacha) { return gacha->Order; });

  std::vector<GachaBannerCardArgs> banners;
  for (auto& gacha : open) {
    banners.push_back({.GachaMasterId = gacha->Id,
                       .Name = gacha->Name,
                       .Picture = LoadGachaBannerTexture(gacha->BannerAssetId),
                       .ExpiredAtText = ExpiredAtText(gacha->EndDate),
                       .Selected = wanted && gacha->Id == *wanted});
  }
  if (!banners.empty() && std::ranges::none_of(banners, &GachaBannerCardArgs::Selected)) {
    banners.front().Selected = true;
  }
  return banners;
}

/// One that stays for more than a month doesn't press.
std::string GachaOffers::ExpiredAtText(opt<Instant> end) const {
  if (!end || *end - time.Now() >= std::chrono::days(31)) return "";
  return GetFormattedTimeUntilTarget(
      time.Now(), *end, {.BelowMinUnitText = "まもなく終了", .AboveMinUnitPrefixText = "あと", .UnitCount = 1});
}

GachaViewModel GachaOffers::Of(const GachaMaster& gacha) const {
  GachaViewModel model{.GachaMasterId = gacha.Id,
                       .Name = gacha.Name,
                       .PickupType = gacha.Type == Normal  ? GachaPickupTypes::Wishlist
                                     : HasFilm(gacha.Type) ? GachaPickupTypes::Pickup
                                                           : GachaPickupTypes::None,
                       .WishlistType = WishlistOf(gacha),
                       .EndDateText = EndDateText(gacha.EndDate),
                       .Logo = HasFilm(gacha.Type) ? "" : LoadGachaLogoTexture(gacha.BackgroundAssetId)};
  for (auto& detail : db.GachaDetailsMaster.GetByGachaMasterId[gacha.Id]) {
    model.Buttons.push_back(ButtonOf(gacha, *detail));
  }
  if (gacha.Type == Stepup) {
    model.StepCount = StepOf(gacha);
    model.IsClimbed = std::ranges::none_of(db.GachaDetailsMaster.GetByGachaMasterId[gacha.Id],
                                           [&](auto& detail) { return CountOf(*detail).CanRoll(); });
  }

  std::vector<one<CharacterMaster>> students;
  for (auto& thing : db.GachaPickups.GetByGachaMasterId[gacha.Id]->Things) {
    if (auto student = db.CharactersMaster[*thing->CharacterMasterId]) students.push_back(student);
  }
  std::ranges::stable_sort(
      students, {}, [](auto& student) { return std::pair(-static_cast<int>(student->DefaultRarity), student->Id); });
  for (auto& student : students) {
    model.PickupCharacterMasterIds.push_back(student->Id);
    model.PickupIcons.push_back(IconOfStudent(*student, {.Level = db.CharacterLevelsMaster.MinLevel()}));
  }
  return model;
}

HeaderArgs GachaOffers::HeaderOf(const GachaMaster& gacha) const {
  using enum HeaderFlags;
  HeaderArgs header{.EnableFlags = Title | Menu | Footer,
                    .TitleText = "ガチャ",
                    .ExchangeType = ExchangeTypes::Gacha,
                    .AtPresent = FooterButtonFlags::Gacha,
                    .JumpFrom = JumpTypes::Gacha,
                    .GameGuideType = GameGuideTypes::Gacha};
  for (auto& detail : db.GachaDetailsMaster.GetByGachaMasterId[gacha.Id]) {
    if (auto point = PointItemOf(*detail); point && !header.PointMasterId) header.PointMasterId = point->Id;
    for (auto& cost : db.GachaDetailCostsMaster.Naming(detail)) {
      if (cost->ItemMasterId && !header.TicketMasterId) header.TicketMasterId = *cost->ItemMasterId;
      if (!cost->GemType) continue;
      if (*cost->GemType != GemTypes::Paid) header.EnableFlags = header.EnableFlags | Gem;
      if (*cost->GemType != GemTypes::Free) header.ShowPaidCore = true;
    }
  }
  if (header.TicketMasterId) header.EnableFlags = header.EnableFlags | Ticket;
  if (header.PointMasterId) header.EnableFlags = header.EnableFlags | Point;
  return header;
}

/// The one that is drawn next: they come one after the other. After the last there is none.
i32 GachaOffers::StepOf(const GachaMaster& gacha) const {
  i32 last = 1;
  for (auto& detail : db.GachaDetailsMaster.GetByGachaMasterId[gacha.Id]) last = std::max(last, *detail->Step);
  return std::clamp(db.GachaSteps.Naming(ref<GachaMaster>(gacha.Id)).First()->Step, 1, last);
}

GachaWishlistTypes GachaOffers::WishlistOf(const GachaMaster& gacha) const {
  auto wish = db.GachaWishes.Naming(ref<GachaMaster>(gacha.Id)).First();
  if (!wish || !functions.CanAccess(UnlockFunctionTypes::WishList)) return GachaWishlistTypes::Locked;
  return std::ranges::count(WishesOf(*wish), 0) ? GachaWishlistTypes::NotSet : GachaWishlistTypes::Done;
}

one<ItemMaster> GachaOffers::PointItemOf(const GachaDetailMaster& detail) const {
  if (!detail.PointRewardPackageMasterId) return {};
  return db
      .ItemsMaster[db.RewardsMaster.GetByRewardPackageMasterId[*detail.PointRewardPackageMasterId].First()->ThingId];
}

// ---- The buttons

GachaButtonViewModel GachaOffers::ButtonOf(const GachaMaster& gacha, const GachaDetailMaster& detail) const {
  auto price = PriceOf(gacha, detail);
  auto count = CountOf(detail);
  GachaButtonViewModel button{.GachaDetailMasterId = detail.Id,
                              .IsMultiple = detail.DisplayPrizeCount > 1,
                              .HighlightBalloon = detail.BonusRewardPackageMasterId || !detail.PickupText.empty(),
                              .HasBonus = bool(detail.BonusRewardPackageMasterId),
                              .PrizeCount = detail.DisplayPrizeCount,
                              .PriceText = std::move(price.Text),
                              .IconAssetKey = std::move(price.Icon),
                              .ConfirmationArgs = std::move(price.Confirmation),
                              .ProductMasterId = price.Product,
                              .DisableText = !count.CanRoll() ? NoMoreRolls
                                             : detail.Step && *detail.Step > StepOf(gacha)
                                                 ? "前のステップを先に回してください"
                                                 : ""};
  if (!detail.IsFree && !button.ConfirmationArgs && !button.ProductMasterId)
    button.DisableText = "現在は募集していません";
  if (!detail.PickupText.empty()) {
    button.BalloonText = "Pickup率<color=#ffdf3a>" + detail.PickupText + "倍</color>";
  } else if (IsLimited(count.DailyLimit)) {
    button.BalloonText = fmt::format("毎日{}時リセット！", AdjustedTimeConstants::DailyResetHour);
  }
  if (IsLimited(count.DailyLimit)) button.PrizeCountNoticeText = "1日" + ToUiString(*count.DailyLimit) + "回";
  else if (IsLimited(count.OverallLimit)) button.PrizeCountNoticeText = ToUiString(*count.OverallLimit) + "回限定";
  return button;
}

GachaOffers::Price GachaOffers::PriceOf(const GachaMaster& gacha, const GachaDetailMaster& detail) const {
  if (detail.IsFree) return {.Text = "0", .Icon = AcquireGemIconKey()};
  auto rows = db.GachaDetailCostsMaster.Naming(ref<GachaDetailMaster>(detail.Id));
  std::vector<one<GachaDetailCostMaster>> costs(rows.begin(), rows.end());
  std::ranges::stable_sort(
      costs, {}, [](auto& cost) { return cost->ItemPriority ? *cost->ItemPriority : std::numeric_limits<i32>::max(); });
  for (auto& cost : costs) {
    if (!cost->PlatformProductMasterId) continue;
    return {.Text = ToUiString(cost->PlatformProductMasterId->Price),
            .Icon = AcquireVantorPointIconKey(),
            .Product = i64(*cost->PlatformProductMasterId)};
  }

  // Each row is a way to pay, and tells the price of one student.
  CurrencyCalculateArgs ways;
  for (auto& cost : costs) {
    auto add = [&](CurrencyTypes type, i64 quantity, opt<i64> item, opt<GemTypes> gems) {
      ways.Items.push_back({type, quantity * detail.DisplayPrizeCount, item, gems});
    };
    if (cost->ItemMasterId) {
      add(CurrencyTypes::Item, *cost->ItemQuantity, i64(*cost->ItemMasterId), {});
    } else if (cost->GemType) {
      if (*cost->GemType != GemTypes::Paid) add(CurrencyTypes::Gem, *cost->Gem, {}, GemTypes::Free);
      if (*cost->GemType != GemTypes::Free) add(CurrencyTypes::Gem, *cost->Gem, {}, GemTypes::Paid);
    }
  }
  if (ways.Items.empty()) {
    TellMissing(fmt::format("price of the draw {}", detail.Id));
    return {};
  }

  // What is spent first is the price that the button shows.
  auto result = currencies.Calculate(ways);
  auto spent = std::ranges::find_if(result.Items, [](auto& item) { return item.AfterQuantity < item.BeforeQuantity; });
  auto shown = spent == result.Items.end()
                   ? ways.Items.begin()
                   : std::ranges::find(ways.Items, spent->Type, &CurrencyCalculateArgs::Item::Type);
  bool isFriend = gacha.Type == Friend;
  CurrencyConsumptionWindowArgs confirmation{
      .HeadText = fmt::format("以下のアイテムを使用して\n{}を{}回募集しますか？", std::string_view(gacha.Name),
                              detail.DisplayPrizeCount),
      .OkButtonText = "募集",
      .Items = ways.Items};
  if (isFriend) confirmation.ShopButtonText = "サークルへ";
  if (isFriend && !functions.CanAccess(UnlockFunctionTypes::Circle)) {
    confirmation.UnlockTriggerDescription = functions.GetUnlockDescription(UnlockFunctionTypes::Circle);
  }
  return {.Text = PriceTextOf(*shown, result.Enough),
          .Icon = shown->Type == CurrencyTypes::Gem
                      ? AcquireGemIconKey()
                      : LoadItemIconTexture(db.ItemsMaster[*shown->ItemMasterId]->AssetId),
          .Confirmation = std::move(confirmation)};
}

std::string GachaOffers::PriceTextOf(const CurrencyCalculateArgs::Item& item, bool isEnough) const {
  auto text = ToUiString(item.RequiredQuantity, true);
  if (!isEnough) text = Colored(UiColor::RedRyb, text);
  return item.GemType && *item.GemType == GemTypes::Paid ? "有償 " + text : text;
}
