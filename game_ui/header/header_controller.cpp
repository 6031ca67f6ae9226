#include "game_ui/header/header_controller.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/all.h"
#include "api/records/response.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/device.h"
#include "game_ui/download/download.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/destinations.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/settings/settings.h"

namespace {

struct Destination {
  int Key;
  const char *Text, *Icon;
  const char* View;  // none where the button does something of its own
  bool IsWindow = false;
};

constexpr Destination Footer[] = {
    {1, "ホーム", "home", nullptr},
    {16, "スタイル", "users", "GameUi/CharacterTopWindow", true},
    {8, "クエスト", "compass", "GameUi/QuestTop"},
    {4, "エピソード", "book", "GameUi/Episode"},
    {2, "サークル", "handshake", "GameUi/Circle"},
    {32, "アイテム", "backpack", "GameUi/ItemList"},
    {64, "ガチャ", "sparkle", "GameUi/Gacha"},
    {128, "ショップ", "shop", "GameUi/ShopTopWindow", true},
    {256, "チャット", "chat", "GameUi/ChatWindow", true},
};
enum Content { Present = 1, Mission = 2, Friend = 4, IdleActivity = 8, MainQuest = 16 };
constexpr Destination Contents[] = {
    {Present, "プレゼント", "gift", "GameUi/PresentBox"},
    {Mission, "ミッション", "clipboard", "GameUi/Mission"},
    {Friend, "フレンド", "users", "GameUi/Friend"},
    {IdleActivity, "放置探索", "clock", "GameUi/IdleActivityModalWindow", true},
    {MainQuest, "メインクエスト", "map", "GameUi/MainQuest"},
};
enum Settings { Setting = 1, Download = 32, Contact = 1024, Title = 2048 };
constexpr Destination SettingsPanel[] = {
    {Setting, "システム設定", "settings", nullptr},
    {4, "プロフィール", "user", "GameUi/UserProfileWindow", true},
    {8, "ホーム設定", "palette", "GameUi/HomeSettings"},
    {Download, "一括ダウンロード", "download", nullptr},
    {64, "ギフトコード", "ticket", "GameUi/SerialCodeWindow", true},
    {2, "アカウント設定", "link", ""},
    {128, "友達招待", "megaphone", ""},
    {256, "ヘルプ", "question", "GameUi/HelpWindow", true},
    {512, "各種表記", "file", "GameUi/LegalInfoWindow", true},
    {Contact, "お問い合わせ", "mail", nullptr},
    {Title, "タイトルへ戻る", "leave", nullptr},
};

template <std::size_t N>
const Destination* Find(const Destination (&rows)[N], int key) {
  auto found = std::ranges::find(rows, key, &Destination::Key);
  return found == std::end(rows) ? nullptr : found;
}

template <std::size_t N>
std::vector<HeaderButton> ButtonsOf(const Destination (&rows)[N]) {
  std::vector<HeaderButton> buttons;
  for (auto& row : rows) buttons.push_back({.Key = row.Key, .Text = row.Text, .Icon = row.Icon});
  return buttons;
}

constexpr const char* New = "!";

}  // namespace

HeaderController::HeaderController(IGameNavigator& navigator, IToastComponent& toast, IMemoryDB& memoryDB,
                                   IAdjustedTime& time, IApiClient& api, IThrottledApiService& throttledApi,
                                   IRealtimeService& realtime, IDestinations& destinations)
    : navigator(navigator),
      toast(toast),
      memoryDB(memoryDB),
      time(time),
      api(api),
      throttledApi(throttledApi),
      realtime(realtime),
      destinations(destinations) {
  SettingsButtons = ButtonsOf(SettingsPanel);
  memoryDB.OnUpdated.Subscribe(disposables, [this] { RefreshOnUpdateUserData(); });
}

Task<> HeaderController::Refresh(HeaderArgs next) {
  args = std::move(next);
  auto has = [this](HeaderFlags part) { return Contains(args.EnableFlags, part); };
  IsMenuOpen = false;
  Model = HeaderModel{.Title = has(HeaderFlags::Title),
                      .Money = has(HeaderFlags::Money),
                      .Gem = has(HeaderFlags::Gem),
                      .Menu = has(HeaderFlags::Menu),
                      .Home = has(HeaderFlags::Home),
                      .Ticket = has(HeaderFlags::Ticket),
                      .Point = has(HeaderFlags::Point),
                      .Profile = has(HeaderFlags::Profile),
                      .Footer = has(HeaderFlags::Footer),
                      .GemDetail = has(HeaderFlags::GemDetail),
                      .VipRank = has(HeaderFlags::VipRank),
                      .TitleText = args.TitleText,
                      .CanBack = !args.DisableBack,
                      .CanHelp = !args.DisableHelp};
  IsShown = args.EnableFlags != HeaderFlags::None;
  if (!IsShown.Value()) {
    minutes.Stop();
    badges.Stop();
    co_await realtime.RegisterLatestMessageHandler(nullptr);
    co_return;
  }
  RefreshOnUpdateUserData();
  minutes.Run([this] { return Tick(); }).Forget();
  if (has(HeaderFlags::Footer)) {
    tasks.Start(realtime.RegisterLatestMessageHandler([this](one<ChatMessage> message) { ShowMessage(message); }));
  }
}

void HeaderController::RefreshOnUpdateUserData() {
  if (!IsShown.Value()) return;
  auto user = memoryDB.Users.First();
  auto currency = memoryDB.Currencies.First();
  auto thumbnail = memoryDB.UserThumbnails.First();
  i64 paid = 0;
  for (auto gem : memoryDB.PaidGems) paid += gem->Gem;
  i64 power = 0;
  for (auto character : memoryDB.Characters) power += character->CombatPower;
  bool hasNewTrophy = std::ranges::any_of(memoryDB.Trophies, [](auto trophy) { return trophy->IsNew; });
  auto stock = [this](i64 item) {
    for (auto held : memoryDB.Items) {
      if (held->ItemMasterId == item) return ToUiString(held->Stock);
    }
    return ToUiString(0);
  };
  auto picture = [this](i64 item) {
    return item > 0 ? AcquireItemIconKey(memoryDB.ItemsMaster[item]->AssetId) : std::string();
  };
  auto face = thumbnail->CharacterMasterId ? AcquireCharacterSquareIllustAssetKey(thumbnail->CharacterMasterId->AssetId)
              : thumbnail->MemoryMasterId  ? AcquireMemorySquareIllustAssetKey(thumbnail->MemoryMasterId->AssetId)
                                           : std::string();
  User = HeaderUserModel{.Money = ToUiString(currency->Money),
                         .Gems = ToUiString(currency->FreeGem + paid),
                         .PaidGems = args.ShowPaidCore ? "有償 " + ToUiString(paid) : "",
                         .Tickets = stock(args.TicketMasterId),
                         .TicketPicture = picture(args.TicketMasterId),
                         .Points = stock(args.PointMasterId),
                         .PointPicture = picture(args.PointMasterId),
                         .Rank = ToUiString(user->PlayerRank),
                         .TotalPower = ToUiString(power, true),
                         .VipRank = std::to_string(user->VipRank),
                         .Name = user->Name,
                         .Picture = face,
                         .Frame = AcquireIconFrameIconKey(thumbnail->ThumbnailFrameMasterId->AssetId),
                         .HasNews = hasNewTrophy};
  RefreshMining();
  badges.Run([this] { return RefreshBadges(); }).Forget();
}

void HeaderController::ShowMoney(std::int64_t count) {
  User.Update([&](HeaderUserModel& user) { user.Money = ToUiString(count); });
}

Task<> HeaderController::RefreshBadges() {
  auto footer = ButtonsOf(Footer);
  for (auto& button : footer) button.IsPresent = button.Key == static_cast<int>(args.AtPresent);
  FooterButtons = std::move(footer);

  auto contents = ButtonsOf(Contents);
  auto mark = [&](int key, bool on) { std::ranges::find(contents, key, &HeaderButton::Key)->Badge = on ? New : ""; };
  auto now = time.Now();
  mark(Present, std::ranges::any_of(memoryDB.Inboxes, [&](auto present) {
         return !present->ReceivedAt && present->ExpiredAt >= now;
       }));
  ContentButtons = contents;
  mark(Friend, !(co_await throttledApi.GetApiFriendsReceivedRequests()).empty());
  ContentButtons = contents;
}

// ---- How long the students have been exploring

void HeaderController::RefreshMining() {
  auto mining = memoryDB.Minings.First();
  if (!mining) return Mining.Set({.Time = "0時間0分"});
  auto elapsed = std::chrono::floor<std::chrono::minutes>(time.Now() - memoryDB.MiningMinutes.First()->StartedAt);
  auto state = MiningProgressModel::States::Stop;
  auto shown = std::chrono::minutes(0);
  for (auto& stage : memoryDB.MiningStagesMaster.GetByActivityMasterId[mining->MiningMasterId]) {
    auto end = std::chrono::minutes(stage->StageMinutes);
    if (end > elapsed) {
      state = stage->StageOrder == 2 ? MiningProgressModel::States::Slow : MiningProgressModel::States::Active;
      shown = elapsed;
      break;
    }
    shown = end;
  }
  Mining = {state, fmt::format("{}時間{}分", shown.count() / 60, shown.count() % 60)};
}

Task<> HeaderController::Tick() {
  using enum MiningProgressModel::States;
  while (Mining->State == Active || Mining->State == Slow) {
    co_await Delay(60, TimeKind::Unscaled);
    RefreshMining();
  }
}

void HeaderController::ShowMessage(const one<ChatMessage>& message) {
  if (message && !message->Content.IsMissing()) {
    LatestMessage = PlayerText(message->Content);
  } else {
    LatestMessage = PlayerText(message && message->StampId ? "スタンプが送信されました" : "新着メッセージがありません");
  }
}

// ---- Where the buttons lead

void HeaderController::OpenMenu() {
  badges.Run([this] { return RefreshBadges(); }).Forget();
  IsMenuOpen = true;
}

Task<> HeaderController::MoveBack() { return navigator.MoveBack(args.ReturnQuantity); }

Task<> HeaderController::PressFooter(int key) {
  if (key == static_cast<int>(args.AtPresent) && !args.EnabelButtonAtPresent) co_return CloseMenu();
  if (key == static_cast<int>(FooterButtonFlags::Home)) co_return co_await navigator.MoveToScene("Home");
  if (auto* row = Find(Footer, key)) {
    co_await (row->IsWindow ? destinations.Open(row->View, row->Text) : destinations.MoveTo(row->View, row->Text));
  }
}

Task<> HeaderController::PressContent(int key) {
  if (auto* row = Find(Contents, key)) {
    co_await (row->IsWindow ? destinations.Open(row->View, row->Text) : destinations.MoveTo(row->View, row->Text));
  }
}

Task<> HeaderController::PressSettings(int key) {
  switch (key) {
    case Setting: co_return co_await OpenSystemSettingWindow(navigator);
    case Title: co_return co_await navigator.MoveToScene("Start");
    case Contact:
      if (!Device::OpenPage(std::string(api.Environment()->ContactFormUrl))) toast.ThrowWarning("ページを開けませんでした");
      co_return;
    case Download: {
      auto order = co_await OpenAssetBatchDownloadPreviewWindow(navigator);
      if (order) co_await MoveToAssetBatchDownload(navigator, std::move(*order));
      co_return;
    }
    default: break;
  }
  if (auto* row = Find(SettingsPanel, key)) {
    co_await (row->IsWindow ? destinations.Open(row->View, row->Text) : destinations.MoveTo(row->View, row->Text));
  }
}

Task<> HeaderController::OpenNews() { return destinations.Open("GameUi/NewsWindow", "お知らせ"); }
Task<> HeaderController::OpenHelp() { return destinations.Open("GameUi/HelpWindow", "ヘルプ"); }
Task<> HeaderController::OpenUserProfileWindow() { return destinations.Open("GameUi/UserProfileWindow", "プロフィール"); }
Task<> HeaderController::OpenSmartDevice() { return destinations.Open("GameUi/SmartDevice", "スマートフォン"); }
Task<> HeaderController::MoveToGemShop() {
  if (args.MoveToGemShop) co_return args.MoveToGemShop();
  co_await destinations.MoveTo("GameUi/Shop", "ショップ");
}
Task<> HeaderController::MoveToExchange() { return destinations.MoveTo("GameUi/Exchange", "交換所"); }
Task<> HeaderController::MoveToRanking() { return destinations.MoveTo("GameUi/Ranking", "ランキング"); }
Task<> HeaderController::MoveToVipRank() { return destinations.MoveTo("GameUi/Vip", "VIPランク"); }
Task<> HeaderController::OpenGemDetailWindow() { return destinations.Open("GameUi/GemDetailWindow", "所持ジェム"); }
