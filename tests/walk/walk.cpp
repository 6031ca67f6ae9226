#include "tests/walk/walk.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <fmt/core.h>

#include "api/connection/game_zone.h"
#include "api/endpoints/circle.h"
#include "api/records/account.h"
#include "api/records/circle.h"
#include "api/records/news.h"
#include "base/log.h"
#include "engine/files.h"
#include "engine/preferences.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/strip.h"
#include "ui_framework/navigator.h"

namespace {

/// Keeps freed memory in the process: a walk soon needs it again, and to get it anew from the system takes long.
void KeepWhatIsFreed() {
#ifdef __GLIBC__
  // Blocks below 32 MiB come from the heap instead of a mapping of their own, which would go back
  // to the system when freed. The heap in turn is trimmed only with more than 1 GiB free at its
  // end.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
#endif
}

/// A walk has a time zone of its own, in which it begins between noon and one: no day ends on the way.
std::unique_ptr<GameServer> ServerAtNoon() {
  constexpr std::time_t Hour = 60 * 60;
  // In such a zone the offset is subtracted from UTC. At 15:20 UTC it is 15 - 12 = +3 and the
  // clock shows 12:20; at 05:20 it is -7 and the clock shows 12:20 as well. The zone is set before
  // the server is made, so that both agree on the day.
  SetGameZone(fmt::format("<noon>{:+}", std::time(nullptr) / Hour % 24 - 12));
  return std::make_unique<GameServer>(GameServerOptions{.world = WORLD, .content = CONTENT});
}

}  // namespace

Walk::Walk() : server(ServerAtNoon()) {
  KeepWhatIsFreed();
  auto* seed = std::getenv("WALK_SEED");
  // The same seed in each run makes a walk repeatable; WALK_SEED tries another one.
  FixChance(seed ? static_cast<unsigned>(std::atoi(seed)) : 1);
  // The sink refers to this walk, so the destructor has to replace it before the members are gone.
  Log::SetSink([this](LogLevel level, std::string_view line) {
    if (level == LogLevel::Error || level == LogLevel::Exception) errors.emplace_back(line);
    if (level == LogLevel::Warning) warnings.emplace_back(line);
    if (std::getenv("WALK_LOG")) std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
  });
  // The process id keeps walks that run side by side out of each other's files. The destructor
  // builds the same path to remove it.
  auto folder = testing::TempDir() + "walk" + std::to_string(getpid());
  Files::SetFolders(folder + "/data", folder + "/cache");
  Preferences::Open("");
  if (auto* width = std::getenv("WALK_WIDTH")) engine.Resize(std::atoi(width), 1080);
}

Walk::~Walk() {
  strip.reset();
  // The game goes first, then the workers, and only then the sink, so that what they log on their
  // way out still finds the walk alive.
  game.reset();
  Work::StopAll();
  Log::SetSink({});
  FreeChance();
  std::error_code error;
  // Tries again only while something new lies in the folder. Any other error ends the loop, and
  // none is thrown, because error takes it.
  do std::filesystem::remove_all(testing::TempDir() + "walk" + std::to_string(getpid()), error);
  while (error == std::errc::directory_not_empty);  // a worker has just written something
}

void Walk::Start() {
  // The assignment below would build the new game before it destroys the old one, and two would
  // exist at once.
  game.reset();
  auto settings = Files::Read(SETTINGS);
  auto configuration = ApplicationConfiguration::FromJson(settings.value());
  configuration.UseDebugMenu = false;  // it lies over the game
  configuration.ServerEnvironmentUrl = server->EnvironmentUrl();
  game = std::make_unique<Game>(
      configuration,
      std::vector<std::string>{"-viewer_id=walker", "-open_id=walker", "-pf_access_token=dev", "-onetime_token=dev"},
      &line);
  // Returns before the title is there, so callers await the first item they need.
  game->Start().Forget();
}

void Walk::HasAgreed() {
  server->Set().guidesAreSeen = true;
  LocalSettingsManager manager;
  auto settings = manager.Load();
  settings->Legal.AgreementVersion = 1000;
  settings->AssetDownload.IsBulkAssetDownloadConfirmed = true;
  settings->Scenario.DoNotShowVoiceDownload = true;
  manager.Save(settings);
}

void Walk::TellBirthday() {
  Await("BirthdayInputWindow");
  engine.Pass(1);
  // Both entries need correcting: 13 becomes 12, and the 0 with a full-width 9 becomes 9. That is
  // why the button has to be pressed twice.
  ASSERT_EQ(Hand::Type("month", "13"), "");
  ASSERT_EQ(Hand::Type("day", "0９"), "");
  Picture("birthday");
  Tap("BirthdayInputWindow/OkButton");
  EXPECT_EQ(server->NewestPlayer()->Only<Account>()->BirthdayMonth, 0) << "the player is told of the correction first";
  Tap("BirthdayInputWindow/OkButton");
  Await("SystemSettingWindow");
  EXPECT_EQ(server->NewestPlayer()->Only<Account>()->BirthdayMonth, 12);  // there is no later month
  EXPECT_EQ(server->NewestPlayer()->Only<Account>()->BirthdayDay, 9);
  engine.Pass(1);
  Picture("volumes");
  Tap("SystemSettingWindow/CancelButton");
}

void Walk::GoHome() {
  HasAgreed();
  server->Set().dayIsTold = true;
  Start();
  Tap("startButton");
  Arrive();
  auto& notifications = Get<IGameNotificationsMessageBroker>();
  // Arrive is content with the first sight of home. Only when notifications are enabled has
  // everything been told that opens by itself, and windows no longer get in the way of a test.
  for (int i = 0; i < 100 && !notifications.Enabled(); ++i) CloseWhatIsTold();
  ASSERT_TRUE(notifications.Enabled());
}

void Walk::Arrive(double seconds) {
  // Counts 0.2 for each round, although a press inside takes at least 0.9 more. The limit is
  // therefore one of rounds, and may last longer than seconds says.
  for (double passed = 0; passed < seconds && !IsSeen("screenOnButton"); passed += 0.2) CloseWhatIsTold();
  ASSERT_TRUE(IsSeen("screenOnButton")) << "errors: " << testing::PrintToString(errors);
}

void Walk::CloseWhatIsTold() {
  for (auto* told :
       {"OkButton", "LevelUpWindow/button", "NewsPopWindow/next", "NewsPopWindow/close", "News/CancelButton"}) {
    // Asked first, because Tap would wait for an item that is not there and then fail the test.
    if (IsSeen(told)) Tap(told);
  }
  engine.Pass(0.2);
}

void Walk::ComeHomeTomorrow() {
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  // The server's clock jumps a day ahead while the player is on another page, so the next call is
  // the first one of the new day.
  server->Set().secondsAhead += 24 * 3600;
  Tap("PresentBox/receive");
  Tap("RewardModalWindow/OkButton");
  Hand::Back();
}

void Walk::CorrectOldNews() {
  constexpr int Minute = 60;  // by then everybody here has begun
  for (auto& known : server->TheWorld().All<ArticleAnnouncementMaster>()) {
    // A copy, which Define then puts in the place of the old article.
    auto article = *known;
    if (article.TabCategory == AnnouncementTabCategories::Important) continue;
    article.LastModifiedAt = Instant::FromUnixSeconds(std::time(nullptr) + Minute);
    server->Define(article);
  }
}

void Walk::FoundCircle() {
  Ask(PostApiCircleCreate, CirclePayload{.Name = PlayerText("朝練"),
                                         .Introduction = PlayerText("早起きの会"),
                                         .CircleThumbnailFrameMasterId = 1,
                                         .CircleThumbnailIconMasterId = 1});
}

bool Walk::IsSeen(std::string_view item) const {
  auto found = Hand::Find(item);
  return found && found.IsActive();
}

std::string Walk::TextOf(std::string_view item) const { return Hand::Find(item).Get("text").AsText(); }

bool Walk::HasWindow() const {
  // Takes whatever lies on top in the middle of the screen and climbs to its parents. If it meets
  // "overlay" or "notices" there is a window; if it runs out of parents, top is empty and the
  // answer is no.
  auto size = engine.Canvas().Size();
  auto top = engine.TopmostAt({size.X / 2, size.Y / 2});
  while (top && top.Name() != "overlay" && top.Name() != "notices") top = top.Parent();
  return bool(top);
}

std::ptrdiff_t Walk::Asked(std::string_view ending) const {
  // Counts since the server began, so tests compare with an earlier count where only the new calls
  // matter.
  return std::ranges::count_if(server->Requests(), [&](auto& path) { return path.ends_with(ending); });
}

IGameNavigator& Walk::Navigator() const { return Get<IGameNavigator>(); }

void Walk::Await(std::string_view item, double seconds) {
  for (double passed = 0; passed < seconds && !IsSeen(item); passed += 0.1) engine.Pass(0.1);
  // A failed ASSERT leaves only this method. The caller goes on, and its next steps may report
  // failures of their own.
  ASSERT_TRUE(IsSeen(item)) << item << " did not come; errors: " << testing::PrintToString(errors);
}

void Walk::Tap(std::string_view item) {
  Await(item);
  engine.Pass(0.7);  // what comes by itself is read first
  Film(std::string(item));
  ASSERT_EQ(Hand::Tap(item), "");
  engine.Pass(0.2);
}

void Walk::TapUntil(std::string_view item, std::string_view wanted) {
  // For items that come and go: a press that fails is dropped and tried again, for up to sixty
  // seconds.
  for (double passed = 0; passed < 60 && !IsSeen(wanted); passed += 0.1) {
    if (IsSeen(item)) (void)Hand::Tap(item);
    engine.Pass(0.1);
  }
  ASSERT_TRUE(IsSeen(wanted)) << wanted << " did not come; errors: " << testing::PrintToString(errors);
}

void Walk::Picture(const std::string& name) {
  auto* folder = std::getenv("WALK_PICTURES");
  if (folder) engine.SavePicture(std::string(folder) + "/" + name + ".png");
}

void Walk::Film(std::string name) {
  auto* folder = std::getenv("WALK_STRIPS");
  if (!folder) return;
  // The item's name becomes part of a file name, where a slash would mean a folder.
  std::ranges::replace(name, '/', ' ');
  // The strip before has to end before the next one begins. With strips at 6, "system/OkButton"
  // gives "007 system OkButton.png", so the files sort in the order of the presses.
  strip.reset();
  strip = std::make_unique<Strip>(fmt::format("{}/{:03} {}.png", folder, ++strips, name));
}
