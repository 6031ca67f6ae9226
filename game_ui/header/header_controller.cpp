#include "game_ui/header/header_controller.h"

#include <algorithm>
#include <span>

#include "api/connection/adjusted_time.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "app/background_manager.h"
#include "base/error.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/currency/currency.h"
#include "game_ui/download/download.h"
#include "game_ui/episode/episode.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/friend/friend.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/help/help.h"
#include "game_ui/help/legal_info.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/news/news.h"
#include "game_ui/phone/phone.h"
#include "game_ui/present_box/present_box.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/serial_code/serial_code.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/contact_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/settings/settings.h"
#include "game_ui/shop/shop.h"
#include "game_ui/students/character_top.h"
#include "game_ui/title/title.h"
#include "game_ui/vip/vip.h"

namespace {

/// A button and where it leads: to a feature, or to a view that nothing else leads to. Those without either do
/// something of their own.
template <class E>
struct Destination {
  E Key;
  const char *Text, *Icon;
  JumpTypes Feature{};
  const char* View = "";
  bool IsWindow = false;
};

constexpr Destination<FooterButtonFlags> Footer[] = {
    {FooterButtonFlags::Home, "ホーム", "home"},
    {FooterButtonFlags::Style, "生徒", "users", JumpTypes::CharacterTop},
    {FooterButtonFlags::Episode, "エピソード", "book", {}, EpisodeLibraryArgs::Page},
    {FooterButtonFlags::Item, "アイテム", "backpack", JumpTypes::ItemList},
    {FooterButtonFlags::Circle, "サークル", "handshake", JumpTypes::Circle},
    {FooterButtonFlags::Shop, "ショップ", "shop"},
    {FooterButtonFlags::Gacha, "ガチャ", "sparkle", {}, GachaArgs::Page},
    {FooterButtonFlags::Quest, "クエスト", "compass", JumpTypes::QuestTop},
    {FooterButtonFlags::Chat, "チャット", "chat", {}, ChatWindowArgs::Window, true},
};
constexpr std::size_t FooterRow = std::size(Footer) - 1;  // the chat has a line of its own

constexpr Destination<ContentButtonFlags> Contents[] = {
    {ContentButtonFlags::Mission, "ミッション", "clipboard", JumpTypes::Mission},
    {ContentButtonFlags::Present, "プレゼント", "gift", {}, PresentBoxArgs::Page},
    {ContentButtonFlags::Friend, "フレンド", "smile", {}, FriendArgs::Page},
    {ContentButtonFlags::MainQuest, "メインクエスト", "map", JumpTypes::MainQuest},
    {ContentButtonFlags::IdleActivity, "採掘", "hammer", JumpTypes::Mining},
};
constexpr std::size_t MarkedContents = 3;  // where something can wait; the others look different

constexpr Destination<SettingsButtonFlags> SettingsPanel[] = {
    {SettingsButtonFlags::Setting, "システム設定", "settings"},
    {SettingsButtonFlags::HomeSetting, "ホーム設定", "palette", {}, HomeSettingsArgs::Page},
    {SettingsButtonFlags::Profile, "プロフィール", "user", {}, UserProfileArgs::Window, true},
    {SettingsButtonFlags::Account, "アカウント設定", "link"},
    {SettingsButtonFlags::Code, "ギフトコード", "ticket"},
    {SettingsButtonFlags::FriendInvitation, "友達招待", "megaphone"},
    {SettingsButtonFlags::Download, "一括ダウンロード", "download"},
    {SettingsButtonFlags::Help, "ヘルプ", "question", {}, HelpArgs::Window, true},
    {SettingsButtonFlags::Copy, "各種表記", "file", {}, LegalInfoWindowArgs::Window, true},
    {SettingsButtonFlags::Contact, "お問い合わせ", "mail"},
    {SettingsButtonFlags::Title, "タイトルに戻る", "leave"},
};

/// What some badges say in place of a dot.
constexpr struct {
  FooterButtonFlags Badge, On;
  const char* Note;
} Notes[] = {
    {FooterButtonFlags::OpenCircleBattle, FooterButtonFlags::Circle, "開催中"},
    {FooterButtonFlags::GachaLimmited, FooterButtonFlags::Gacha, "限定"},
    {FooterButtonFlags::GachaPickup, FooterButtonFlags::Gacha, "PICK UP"},
    {FooterButtonFlags::ShopNewLineup, FooterButtonFlags::Shop, "NEW"},
};

template <class E>
std::vector<HeaderButton> ButtonsOf(std::span<const Destination<E>> rows) {
  std::vector<HeaderButton> buttons;
  for (auto& row : rows) {
    buttons.push_back({.Key = static_cast<int>(row.Key), .Name = name_of(row.Key), .Text = row.Text, .Icon = row.Icon});
  }
  return buttons;
}

template <class E, std::size_t N>
const Destination<E>& RowOf(const Destination<E> (&rows)[N], E key) {
  auto found = std::ranges::find(rows, key, &Destination<E>::Key);
  if (found == std::end(rows)) throw Error(Error::Kinds::Argument, "no button leads to " + name_of(key));
  return *found;
}

template <class E>
Task<> Go(IGameNavigator& navigator, IJumpHelper& jumps, const Destination<E>& to, opt<JumpTypes> from = {}) {
  if (to.Feature != JumpTypes::Unknown) {
    co_await jumps.MoveTo(to.Feature, {}, from);
  } else {
    co_await (to.IsWindow ? navigator.OpenWindow(to.View) : navigator.MoveToComponent(to.View));
  }
}

/// What waits on the way of the main story.
std::string StoryNoteOf(const IMemoryDB& db, Instant now) {
  constexpr TimeFormat LargestUnit{.MinUnitThreshold = 0, .UnitCount = 1};
  auto next = NextPlaceOn(db, LocationTypes::Normal);
  if (!next) return NextPlaceOn(db, LocationTypes::Hard) ? "ハードルートへ" : "歩いてきた道へ";
  auto opening = OpeningOf(*next);
  if (!opening || *opening <= now) return "物語のつづきへ";
  return "つづきまで" + GetFormattedTimeUntilTarget(now, *opening, LargestUnit);
}

/// The lock jumps open in this time; then the feature explains itself.
constexpr double UnlockSeconds = 1.6;

}  // namespace

HeaderController::HeaderController() {
  ContentButtons = ButtonsOf(std::span(Contents).first(MarkedContents));
  SettingsButtons = ButtonsOf(std::span(SettingsPanel).first(std::size(SettingsPanel)));
  ShowMessage(nullptr);
  memoryDB.OnUpdated.Subscribe(disposables, [this] { RefreshOnUpdateUserData(); });
}

void HeaderController::Refresh(HeaderArgs next) {
  args = std::move(next);
  Model = HeaderModel::From(args);
  IsShown = args.EnableFlags != HeaderFlags::None;
  unlock.Stop();
  unlocking = {};
  if (!IsShown.Value()) {
    for (auto* work : {&footer, &content, &navigation, &clock}) work->Stop();
    return CloseMenu();
  }
  ShowBanners();
  ShowFooter();
  RefreshOnUpdateUserData();
  clock.Run([this] { return FollowTime(); }).Forget();
  if (Has(args.EnableFlags, HeaderFlags::Footer)) unlock.Run([this] { return PlayUnlock(); }).Forget();
}

void HeaderController::MakeWayFor(const HeaderArgs& next) {
  CloseMenu();
  if (next.EnableFlags == HeaderFlags::None) IsShown = false;
  else Model.Update([&](HeaderModel& now) { now.KeepOnlyPartsOf(HeaderModel::From(next)); });
}

void HeaderController::RefreshOnUpdateUserData() {
  if (!IsShown.Value()) return;
  CloseMenu();
  User = HeaderUserModel::From(memoryDB, args);
  if (Has(args.EnableFlags, HeaderFlags::Home)) RefreshMarks();
  else if (Has(args.EnableFlags, HeaderFlags::Footer)) footer.Run([this] { return RefreshFooterBadges(); }).Forget();
}

/// What waits where. Screens other than home show what is beside the footer only with the menu.
void HeaderController::RefreshMarks() {
  footer.Run([this] { return RefreshFooterBadges(); }).Forget();
  content.Run([this] { return RefreshContentPanel(); }).Forget();
  navigation.Run([this] { return RefreshNavigation(); }).Forget();
}

void HeaderController::ShowMoney(std::int64_t count) {
  User.Update([&](HeaderUserModel& user) { user.Money = ToUiString(count); });
}

// ---- The footer

void HeaderController::ShowFooter() {
  auto buttons = ButtonsOf(std::span(Footer).first(FooterRow));
  for (auto& button : buttons) {
    auto key = static_cast<FooterButtonFlags>(button.Key);
    button.IsPresent = key == args.AtPresent;
    button.IsUnlocking = key == unlocking;
    button.IsLocked = key == FooterButtonFlags::Circle && !unlockFunctions.CanAccess(UnlockFunctionTypes::Circle);
    button.HasBadge = Has(badges, key);
    button.IsDue = button.HasBadge && key == FooterButtonFlags::Shop && HasFreeShopProduct(memoryDB, time);
    for (auto& [badge, on, note] : Notes) {
      if (on == key && Has(badges, badge)) button.Note = note;
    }
  }
  FooterButtons = std::move(buttons);
}

Task<> HeaderController::RefreshFooterBadges() {
  badges = co_await GetBadgeFlag(badgeService);
  ShowFooter();
}

/// Shows once that the circles have opened, when nothing else speaks to the player.
Task<> HeaderController::PlayUnlock() {
  auto circle = unlockFunctions.Retrieve(UnlockFunctionTypes::Circle);
  if (!circle.CanAccess || circle.HasOpenViewed) co_return;
  co_await Until([this] { return notifications.Enabled() && !notifications.HasPending(); });
  unlocking = FooterButtonFlags::Circle;
  ShowFooter();
  co_await Delay(UnlockSeconds);
  unlocking = {};
  ShowFooter();
  co_await unlockFunctions.OpenUnlockWindow(UnlockFunctionTypes::Circle);
}

void HeaderController::FollowChat(bool on) {
  if (std::exchange(followsChat, on) == on) return;
  IRealtimeService::LatestMessageHandler show;
  if (on) show = [this](one<ChatMessage> message) { ShowMessage(message); };
  chat.Run([&] { return realtime.RegisterLatestMessageHandler(std::move(show)); }).Forget();
}

void HeaderController::ShowMessage(const one<ChatMessage>& message) {
  if (message && !message->Content.IsMissing()) {
    LatestMessage = PlayerText(message->Content);
  } else {
    LatestMessage = PlayerText(message && message->StampId ? "スタンプが送信されました" : "新着メッセージがありません");
  }
}

// ---- What there is to do today

void HeaderController::ShowBanners() {
  auto show = [](Property<std::vector<HeaderBanner>>& rows, std::vector<BannerArgs>& banners) {
    std::vector<HeaderBanner> next;
    for (auto& banner : banners) next.push_back({PictureOf(banner), banner.ExpireDate});
    rows = std::move(next);
  };
  eventBanners = banners.AcquireEventBannersForHeader();
  navigationBanners = banners.AcquireBanners();
  std::erase_if(navigationBanners, [](auto& banner) { return banner.Type == JumpTypes::EventTop; });
  show(EventBanners, eventBanners);
  show(NavigationBanners, navigationBanners);
}

Task<> HeaderController::RefreshContentPanel() {
  ShowTimes(time.Now());
  auto mark = [this](ContentButtonFlags key, bool on) {
    ContentButtons.Update([&](auto& buttons) {
      auto& button = *std::ranges::find(buttons, static_cast<int>(key), &HeaderButton::Key);
      button.HasBadge = on;
      button.IsDue = on && key != ContentButtonFlags::Friend;
    });
  };
  mark(ContentButtonFlags::Mission, missions.ExistsUnreceivedMission(CommonMissions));
  mark(ContentButtonFlags::Present, HasWaitingPresent(memoryDB, time.Now()));
  mark(ContentButtonFlags::Friend, !(co_await throttledApi.GetApiFriendsReceivedRequests()).empty());
}

Task<> HeaderController::RefreshNavigation() {
  HasSmartDeviceBadge = co_await badgeService.HasSmartDeviceBadge();
  IsSmartDeviceDue =
      badgeService.CanLevelUpActuators() || badgeService.CanReceiveVipRankRewards() || badgeService.HasLoginBonus();
}

void HeaderController::ShowTimes(Instant now) {
  Mining = MiningProgressModel::From(memoryDB, now);
  StoryNote = StoryNoteOf(memoryDB, now);
}

Task<> HeaderController::FollowTime() {
  for (auto shown = time.Now();;) {
    co_await Delay(1, TimeKind::Unscaled);
    auto now = time.Now();  // which goes on while the device sleeps
    if (now - shown < std::chrono::minutes(1)) continue;
    ShowTimes(shown = now);
    ShowBanners();
  }
}

// ---- The menu

void HeaderController::OpenMenu() {
  RefreshMarks();
  IsMenuOpen = true;
  FollowChat(true);
}

void HeaderController::CloseMenu() {
  IsMenuOpen = false;
  FollowChat(Has(args.EnableFlags, HeaderFlags::Footer));
}

Task<> HeaderController::PressFooter(FooterButtonFlags type) {
  if (type == FooterButtonFlags::Circle) {
    auto circle = unlockFunctions.Retrieve(UnlockFunctionTypes::Circle);
    if (!circle.CanAccess) co_return toast.ThrowWarning(circle.UnlockMessage);
  }
  if (type == args.AtPresent && !args.EnabelButtonAtPresent) co_return CloseMenu();
  switch (type) {
    case FooterButtonFlags::Home: co_return co_await MoveToHome();
    case FooterButtonFlags::Shop:
      co_return co_await jumps.OpenShopTopNavigation(args.MoveToShopFrom, args.ReactiveShopPageType);
    case FooterButtonFlags::Style:
      co_return co_await Open(navigator, CharacterTopArgs{args.JumpFrom, 0, args.ReactiveJumpModel});
    default: co_await Go(navigator, jumps, RowOf(Footer, type));
  }
}

Task<> HeaderController::MoveTo(BannerArgs banner) {
  return Follow({banner.Type, banner.TargetValue ? opt<i64>(*banner.TargetValue) : std::nullopt});
}

/// What lies on the page that is shown is nowhere else to go to: the page turns there.
Task<> HeaderController::Follow(JumpViewModel jump) {
  if (jump.JumpType != opt(args.JumpFrom)) co_return co_await jumps.MoveTo(jump, args.JumpFrom);
  CloseMenu();
  if (args.ReactiveJumpModel) args.ReactiveJumpModel->SetAndNotify(jump);
}

Task<> HeaderController::PressContent(ContentButtonFlags type) {
  if (type == args.ContentAtPresent) co_return CloseMenu();
  co_await Go(navigator, jumps, RowOf(Contents, type));
}

Task<> HeaderController::PressSettings(SettingsButtonFlags type) {
  if (type == args.SettingsAtPresent) co_return CloseMenu();
  using enum SettingsButtonFlags;
  switch (type) {
    case Setting: co_return co_await OpenSystemSettingWindow(navigator);
    case Code: co_return co_await OpenSerialCode();
    case Title:
      co_await background.TransitionTo(BuiltInBackgroundTypes::EmptyWhite);
      co_return co_await MoveToStartScene(navigator);
    case Contact: co_return OpenWebPage(toast, contact.GetUrl());
    case Download: {
      auto order = co_await OpenAssetBatchDownloadPreviewWindow(navigator);
      if (order) co_await MoveToAssetBatchDownload(navigator, std::move(*order));
      co_return;
    }
    default: break;
  }
  auto& row = RowOf(SettingsPanel, type);
  if (!*row.View) co_return toast.ThrowWarning(AlphaVersion::Master(row.Text));
  co_await Go(navigator, jumps, row);
}

Task<> HeaderController::OpenSerialCode() {
  auto lock = SerialCodeLockText(memoryDB, time.Now());
  if (!lock.empty()) return TellSerialCodeLock(navigator, std::move(lock));
  return Open(navigator, SerialCodeWindowArgs{});
}

// ---- The other ways

Task<> HeaderController::MoveBack() { return navigator.MoveBack(args.ReturnQuantity); }
Task<> HeaderController::MoveToHome() { return navigator.MoveToScene("Home"); }

Task<> HeaderController::MoveToGemShop() {
  if (args.MoveToGemShop) co_return args.MoveToGemShop();
  if (args.MoveToShopFrom != ShopPageTypes::Gem) co_await jumps.MoveTo(JumpTypes::GemShop);
}
Task<> HeaderController::MoveToExchange() {
  auto exchange = ExchangeFor(args.ExchangeType.value_or(ExchangeTypes{}));
  return ::MoveTo(navigator, exchange);
}
Task<> HeaderController::MoveToRanking() { co_await jumps.MoveTo(JumpTypes::Ranking); }
Task<> HeaderController::MoveToVipRank() { return ::MoveTo(navigator, VipArgs{}); }

/// Who follows a link in an article gets there.
Task<> HeaderController::OpenNews() {
  auto jump = co_await Open(navigator, NewsArgs{});
  if (jump.JumpType == JumpTypes::ShopTop) {
    co_await jumps.OpenShopTopNavigation(args.MoveToShopFrom, args.ReactiveShopPageType);
  } else if (jump.JumpType) {
    co_await Follow(jump);
  }
}
Task<> HeaderController::OpenHelp() { return OpenHelpWindow(navigator, args.GameGuideType); }
Task<> HeaderController::OpenUserProfileWindow() {
  if (memoryDB.Users.First()) co_await Open(navigator, UserProfileArgs{});
}
Task<> HeaderController::OpenSmartDevice() {
  return jumps.OpenPhone({args.JumpFrom, args.SmartDeviceFrom, args.ReactiveJumpModel});
}
Task<> HeaderController::OpenGemDetailWindow() { return ::OpenGemDetailWindow(navigator); }

Task<> HeaderController::ShowDetail(IconMainArgs thing) {
  return details.OpenDetailWindow({.MainArgs = std::move(thing)}, {.JumpFrom = args.JumpFrom});
}
Task<> HeaderController::ShowMoneyDetail() {
  return ShowDetail(IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Money});
}
Task<> HeaderController::ShowGemDetail() { return ShowDetail(IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Gem}); }
Task<> HeaderController::ShowTicketDetail() { return ShowDetail(IconItemArgs{.MasterId = args.TicketMasterId}); }
Task<> HeaderController::ShowPointDetail() { return ShowDetail(IconItemArgs{.MasterId = args.PointMasterId}); }
