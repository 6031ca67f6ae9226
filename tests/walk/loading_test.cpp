#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "app/background_manager.h"
#include "assets/asset_bundles.h"
#include "assets/figures/figure_controller.h"
#include "game_ui/download/download.h"
#include "game_ui/event/event.h"
#include "game_ui/spots/spots.h"
#include "game_ui/title/title.h"
#include "platform/platform.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

/// What the player sees while something large is on its way, and after it was lost.
struct LoadingWalk : Walk {
  static constexpr double Slow = 100'000;
  static constexpr i64 StarWatch = 2;  // an event with a film

  bool IsFilmShown() { return Get<IBackgroundManager>().ShownVideo().IsPlaying(); }
  void SeeTheFilmOfTheDay() {
    GoHome();
    server->NewestPlayer()->Remember().PicturesDays = {1};  // long ago
    Start();
    Await("startButton");
    line.BytesPerSecond = Slow;
    Tap("startButton");
    Await("skipButton");
    engine.Pass(2);
  }
  void HasReadTheIntroduction() {
    auto& world = server->TheWorld();
    auto event = world.With<&EventMaster::EventGroupMasterId>(StarWatch);
    auto place = world.With<&LocationMaster::EventMasterId>(event->Id);
    auto stages = world.AllWith<&LocationNodeMaster::LocationMasterId>(place->Id);
    auto first = std::ranges::min(stages, {}, [](auto& stage) { return stage->Sequence; });
    auto& player = *server->NewestPlayer();
    player.Edit(player.For<&Episode::EpisodeMasterId>(i64(*first->EpisodeMasterId)),
                [](auto& own) { own.IsRead = true; });
  }
};

TEST_F(LoadingWalk, AFilmCanBeSkippedBeforeItIsThere) {
  SeeTheFilmOfTheDay();
  Picture("film_loading");
  EXPECT_FALSE(IsFilmShown());
  Tap("skipButton");
  Tap("OkButton");
  Await("screenOnButton", 3);
  engine.Pass(3);
  EXPECT_FALSE(IsSeen("skipButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(LoadingWalk, WhoWaitsForAFilmSeesIt) {
  SeeTheFilmOfTheDay();
  Tap("skipButton");
  engine.Pass(200);
  EXPECT_FALSE(IsFilmShown()) << "the player is being asked";
  Tap("CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsFilmShown());
  Await("screenOnButton", 60);
}

TEST_F(LoadingWalk, AFilmThatWasLostIsOfferedAgain) {
  GoHome();
  HasReadTheIntroduction();
  GoHome();
  auto isViewed = [&] {
    return server->NewestPlayer()->With<&EventGroup::EventGroupMasetrId>(StarWatch)->IsFirstViewed;
  };
  line.Loses = [](auto& url) { return url.contains("VideoFiles/Event"); };
  MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
  Await("periodText", 30);
  engine.Pass(1);
  EXPECT_FALSE(isViewed());
  Tap("BackButton");
  Await("screenOnButton");
  line.Loses = {};
  line.BytesPerSecond = Slow;
  MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
  Await("skipButton");
  engine.Pass(1);
  Picture("film_loading_event");
  Tap("skipButton");
  Tap("OkButton");
  Await("periodText");
  EXPECT_TRUE(isViewed());
}

TEST_F(LoadingWalk, AnEventStandsBeforeTheServerHasToldOfTheCircle) {
  GoHome();
  HasReadTheIntroduction();
  GoHome();
  line.Holds = [](auto& url) { return url.contains("/circle/"); };
  MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
  Tap("skipButton");
  Tap("OkButton");
  Await("periodText", 3);
  engine.Pass(1);
  Picture("event_without_circle");
  Tap("BackButton");
  Await("screenOnButton", 5);
}

TEST_F(LoadingWalk, AStudentWhoWasLostOnTheWayComesWhenTheLineIsBack) {
  auto isSomebodyIn = [](const char* place) {
    auto* body = Hand::Find(place).GetBelow<FigureController>();
    return body && body->View().PictureSize().X > 0;
  };
  auto loseStudents = [](auto& url) { return url.contains("/SCS/"); };
  line.Loses = loseStudents;
  GoHome();
  engine.Pass(10);
  EXPECT_FALSE(isSomebodyIn("spineContainer"));
  line.Loses = {};
  engine.Pass(60);
  EXPECT_TRUE(isSomebodyIn("spineContainer"));

  line.Loses = loseStudents;
  Navigator().MoveToComponent("GameUi/Gve").Forget();  // where somebody says that nothing is there yet
  engine.Pass(10);
  EXPECT_FALSE(isSomebodyIn("Gve"));
  line.Loses = {};
  engine.Pass(60);
  EXPECT_TRUE(isSomebodyIn("Gve"));
}

TEST_F(LoadingWalk, TheSkyStaysUntilThereIsARoomToArriveIn) {
  HasAgreed();
  server->Set().dayIsTold = true;
  line.BytesPerSecond = Slow;
  Start();
  Await("startButton", 40);
  Tap("startButton");
  for (int i = 0; i < 400 && Hand::Tap("playSpeechButton") != ""; ++i) engine.Pass(0.1);
  EXPECT_THAT(Get<IBackgroundManager>().Args().Key, testing::HasSubstr("TAB/"));
}

TEST_F(LoadingWalk, TheTitleHasItsPictureBeforeItsName) {
  HasAgreed();
  std::vector<std::string> came;
  line.Loses = [&](auto& url) {
    came.push_back(url.substr(url.rfind('/') + 1));
    return false;
  };
  line.BytesPerSecond = Slow;
  Start();
  Await("startButton", 40);
  EXPECT_THAT(came, testing::Contains("background.jpg"));
  EXPECT_LT(std::ranges::find(came, "ok.ogg"), std::ranges::find(came, "logo.png")) << "what a press sounds like";
}

TEST_F(LoadingWalk, PagesStandBeforeTheirMusicAndSceneryAreThere) {
  GoHome();
  line.BytesPerSecond = Slow;
  for (auto* page : {"GameUi/Gacha", "GameUi/Mission", "GameUi/Vip", "GameUi/MainQuest"}) {
    SCOPED_TRACE(page);
    Await(Navigator().MoveToComponent(page));
  }
}

TEST_F(LoadingWalk, WhoIsQuickerThanTheLineWaitsForTheirLastPageAlone) {
  GoHome();
  line.BytesPerSecond = Slow;
  for (auto* page : {"GameUi/Gacha", "GameUi/Shop", "GameUi/QuestTop"}) {
    Navigator().MoveToComponent(page).Forget();
    engine.Pass(2);
  }
  std::vector<std::string> came;
  line.Loses = [&](auto& url) {
    came.push_back(url);
    return false;
  };
  Navigator().MoveToComponent("GameUi/CharacterPortal").Forget();
  engine.Pass(60);
  auto isOf = [](const char* folder) { return [=](auto& url) { return url.contains(folder); }; };
  auto left = std::ranges::find_if(came, isOf("/Banners/Gacha/"));
  EXPECT_NE(left, came.end()) << "it comes when the line is free";
  EXPECT_EQ(std::find_if(left, came.end(), isOf("/ICV/")), came.end()) << "students who stand here";
  EXPECT_NE(std::find_if(came.begin(), left, isOf("/ICV/")), left);
}

TEST_F(LoadingWalk, AGachaShowsItsPictureUntilItsFilmIsThere) {
  GoHome();
  line.BytesPerSecond = Slow;
  Await(Navigator().MoveToComponent("GameUi/Gacha"));
  engine.Pass(40);
  EXPECT_THAT(Get<IBackgroundManager>().Args().Key, testing::HasSubstr("Backgrounds/Gacha"));
  engine.Pass(100);
  EXPECT_TRUE(IsFilmShown());
}

TEST_F(LoadingWalk, PinsOfAMapThatWasLostStandSideBySide) {
  line.Loses = [](auto& url) { return url.contains("/FBSA/"); };
  GoHome();
  MoveTo(Navigator(), SpotAreaArgs{.AreaMasterId = 1}).Forget();
  Await("pin#2");
  engine.Pass(2);
  for (auto* pin : {"pin#0", "pin#1"}) EXPECT_LT(Hand::Find(pin).OnCanvas().X + 200, Hand::Find("pin#2").OnCanvas().X);
}

TEST_F(LoadingWalk, ADownloadThatWasLeftDisturbsNobody) {
  GoHome();
  auto downloader = MakeKept<AddressablesDownloader>(Get<IAddressablesAssetProvider>());
  auto order = Await(downloader->CalculateAllDownloadSize());
  order.Keys.resize(60);
  line.BytesPerSecond = Slow;
  MoveToAssetBatchDownload(Navigator(), order).Forget();
  Await("progressText", 5);
  engine.Pass(2);
  Picture("download");
  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  engine.Pass(100);
  EXPECT_TRUE(IsSeen("startButton"));
  EXPECT_FALSE(HasWindow());
}

struct WorldWalk : LoadingWalk {
  void ChooseAnotherWorld() {
    Tap("worldSelectButton");
    Tap("worldGroup#1");
    Tap("world#2");
    Tap("OkButton");
    engine.Pass(1);
  }
};

TEST_F(WorldWalk, WhoHasChosenAWorldEntersItAlsoAfterSigningInAnew) {
  HasAgreed();
  Start();
  Await("startButton");
  ChooseAnotherWorld();
  server->Set().refuseWith = 403;
  Tap("startButton");
  Await("system/OkButton");
  server->Set().refuseWith = 0;
  Tap("system/OkButton");
  engine.Pass(5);
  Tap("startButton");
  Arrive();
  EXPECT_EQ(Get<IPlatform>().WorldMasterId(), 2);
}

TEST_F(WorldWalk, AnotherPlayerSeesTheFilmToo) {
  GoHome();
  for (bool isFirst : {true, false}) {
    HasReadTheIntroduction();
    auto read = server->NewestPlayer()->All<Episode>();
    for (auto& episode : read) Get<IMemoryDB>().Update({*episode});
    MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
    Tap("skipButton");
    Tap("OkButton");
    Await("periodText");
    if (!isFirst) break;
    MoveToStartScene(Navigator()).Forget();
    Await("startButton");
    ChooseAnotherWorld();
    Tap("startButton");
    Arrive();
    engine.Pass(5);
  }
}

TEST_F(WorldWalk, AStampThatComesAtTheTitleIsToldInItsWorldAlone) {
  GoHome();
  line.Delay = 2;
  auto stamps = Asked("/tryReceive");
  ComeHomeTomorrow();
  for (int i = 0; i < 200 && Asked("/tryReceive") == stamps; ++i) engine.Pass(0.1);
  MoveToStartScene(Navigator()).Forget();
  engine.Pass(0.5);
  line.Delay = 0.1;
  Await("startButton");
  engine.Pass(3);
  ChooseAnotherWorld();
  Tap("startButton");
  Await("screenOnButton", 40);
  engine.Pass(2);
  EXPECT_FALSE(HasWindow());
}
