#include "game_ui/header/header_state.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/banner_service.h"
#include "game_ui/services/price.h"

HeaderModel HeaderModel::From(const HeaderArgs& args) {
  auto has = [&args](HeaderFlags part) { return Has(args.EnableFlags, part); };
  using enum HeaderFlags;
  return {.Title = has(Title),
          .Money = has(Money),
          .Gem = has(Gem),
          .Menu = has(Menu),
          .Home = has(Home),
          .Ticket = has(Ticket),
          .Point = has(Point),
          .Profile = has(Profile),
          .Footer = has(Footer),
          .GemDetail = has(GemDetail),
          .VipRank = has(VipRank),
          .TitleText = args.TitleText,
          .IsOfMaze = args.TitleBackground == HeaderTitleBackgrounds::Vavad,
          .CanBack = !args.DisableBack,
          .CanHelp = !args.DisableHelp,
          .CanGuide = args.Guide.has_value()};
}

void HeaderModel::KeepOnlyPartsOf(const HeaderModel& other) {
  for (auto part : {&HeaderModel::Title, &HeaderModel::Money, &HeaderModel::Gem, &HeaderModel::Menu, &HeaderModel::Home,
                    &HeaderModel::Ticket, &HeaderModel::Point, &HeaderModel::Profile, &HeaderModel::Footer,
                    &HeaderModel::GemDetail, &HeaderModel::VipRank}) {
    this->*part = this->*part && other.*part;
  }
}

// ---- The player

namespace {

std::string PictureOf(const IMemoryDB& db, i64 itemMasterId) {
  return itemMasterId > 0 ? AcquireItemIconKey(db.ItemsMaster[itemMasterId]->AssetId) : std::string();
}

}  // namespace

HeaderUserModel HeaderUserModel::From(const IMemoryDB& db, const HeaderArgs& args) {
  auto user = db.Users.First();
  auto paid = PaidGemsOf(db);
  HeaderUserModel model{.Money = ToUiString(MoneyOf(db)),
                        .Gems = ToUiString(FreeGemsOf(db) + paid),
                        .PaidGems = args.ShowPaidCore ? "有償 " + ToUiString(paid) : "",
                        .VipRank = std::to_string(user->VipRank)};
  if (Has(args.EnableFlags, HeaderFlags::Ticket)) {
    model.Tickets = ToUiString(StockOf(db, args.TicketMasterId));
    model.TicketPicture = PictureOf(db, args.TicketMasterId);
  }
  if (Has(args.EnableFlags, HeaderFlags::Point)) {
    model.Points = ToUiString(StockOf(db, args.PointMasterId));
    model.PointPicture = PictureOf(db, args.PointMasterId);
  }
  if (Has(args.EnableFlags, HeaderFlags::Profile)) {
    i64 power = 0;
    for (auto character : db.Characters) power += character->CombatPower;
    model.Rank = ToUiString(user->PlayerRank);
    model.TotalPower = ToUiString(power, true);
    model.Name = user->Name;
    model.Icon = AvatarIconArgsFactory::Create(db).Args;
    model.HasNews = std::ranges::any_of(db.Trophies, [](auto trophy) { return trophy->IsNew; });
  }
  return model;
}

// ---- Banners

std::string PictureOf(const BannerArgs& banner) {
  using enum JumpTypes;
  switch (banner.Type) {
    case Shop:
    case ShopTop:
    case GemShop:
    case LimitedTimeShop:
    case Subscription: return "static:" + direct::AcquireShopBannerAssetKey(banner.AssetId);
    case Gacha: return "static:" + direct::AcquireGachaBannerAssetKey(banner.AssetId);
    case EventTop: return "static:" + direct::AcquireEventBannerAssetKey(banner.AssetId);
    default: return "";
  }
}

// ---- Exploring

MiningProgressModel MiningProgressModel::From(const IMemoryDB& db, Instant now) {
  using std::chrono::minutes;
  auto at = [](MiningStates state, minutes time) {
    return MiningProgressModel{state, fmt::format("{}時間{}分", time.count() / 60, time.count() % 60)};
  };
  auto mining = db.Minings.First();
  auto started = db.MiningMinutes.First();
  if (!mining || !started) return at(MiningStates::None, minutes(0));
  auto elapsed = std::max(Instant::Duration::zero(), now - started->StartedAt);  // the server may be ahead
  minutes reached(0);
  for (auto& stage : db.MiningStagesMaster.GetByActivityMasterId[mining->MiningMasterId]) {
    if (minutes(stage->StageMinutes) > elapsed) {
      return at(stage->StageOrder == 2 ? MiningStates::Slow : MiningStates::Active,
                std::chrono::floor<minutes>(elapsed));
    }
    reached = minutes(stage->StageMinutes);
  }
  return at(MiningStates::Stop, reached);
}

// ---- Badges

Task<FooterButtonFlags> GetBadgeFlag(IBadgeService& badges) {
  using enum FooterButtonFlags;
  auto flags = None;
  auto mark = [&flags](FooterButtonFlags badge, bool on) {
    if (on) flags = flags | badge;
  };
  mark(OpenCircleBattle, badges.IsOpenCircleBattle());
  mark(Circle, badges.CanReceiveCircleMissionRewards() && co_await badges.HasJoinedCircle());
  if (!Has(flags, Circle)) mark(Circle, co_await badges.HasReceivedCircleInvitation());
  mark(Episode, badges.HasViewableUnreadCharacterEpisodes() || badges.HasViewableUnreadMemoryEpisodes());
  mark(Quest, badges.IsNewAddtionalMainQuests() || badges.CanReceiveMazeRewards() ||
                  badges.IsRemainingTacticChallengeCount() || badges.HasVolunteerBadge() ||
                  co_await badges.CanReceiveRankingRewards());
  mark(Style, badges.HasSpotBadge() || badges.HasCharacterLimitBreakBadge() || badges.HasLevelLinqBadge());
  mark(Item, badges.CanConsumeItem());
  auto pickUp = badges.GetLatestGachaStartDate(GachaTypes::PickUp);
  auto limited = badges.GetLatestGachaStartDate(GachaTypes::LimitedPickUp);
  // The one that opened later. A missing date reads as the earliest one.
  if (*pickUp != *limited) mark(*pickUp > *limited ? GachaPickup : GachaLimmited, true);
  mark(Shop, badges.HasShopBadge());
  mark(ShopNewLineup, badges.IsShopNewLineup());
  co_return flags;
}
