/*
 * Drives the developers' panel by taps from the home screen and judges it by what follows: the
 * money in the server's row, the clock, and the windows and screens that open. SetUp leaves the
 * manual lying over the panel, so a test has to close it before Choose can reach a command.
 * CloseManual also keeps it from coming back, while a plain cancel lets it return with the panel.
 * Once a command has led to a screen, the debug button brings the panel back for the next one.
 */
#include "api/connection/adjusted_time.h"
#include "api/records/all.h"
#include "debug_tools/debug_tools.h"
#include "game_ui/services/episode_service.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

struct DebugWalk : Walk {
  void SetUp() override {
    GoHome();
    ShowDebugMenu(engine.Canvas().Find("system"));
    EXPECT_FALSE(IsSeen("restartBlockPanel")) << "not in its first picture either";
    Tap("debugButton");
    Await("DebugManualWindow/checkButton");
    engine.Pass(1);
  }
  /// Closes the manual so that it does not open by itself again.
  void CloseManual() {
    // The tick comes first, because the cancel takes away the window that holds it.
    Tap("DebugManualWindow/checkButton");
    Tap("DebugManualWindow/CancelButton");
  }
  // Both are positions given as text, and the command is counted within its tab: Choose("0", "4")
  // taps debugTab#0 and then command#4. The panel has to be open.
  void Choose(const std::string& tab, const std::string& command) {
    Tap("debugTab#" + tab);
    Tap("command#" + command);
  }
};

TEST_F(DebugWalk, DevelopersGrantMoveTheClockAndOpenAnyScreen) {
  Picture("debug_manual");
  CloseManual();
  engine.Pass(1);
  Picture("debug_menu");
  auto& player = *server->NewestPlayer();
  auto money = player.Only<Currency>()->Money;
  Choose("0", "4");
  engine.Pass(1);
  EXPECT_EQ(player.Only<Currency>()->Money, money + 10000);
  auto& clock = Get<IAdjustedTime>();
  auto before = clock.Now();
  Choose("1", "6");
  engine.Pass(2);
  // The server tells whole seconds, so that the clock may be up to one behind.
  for (int i = 0; i < 100 && clock.Now() - before < std::chrono::hours(24); ++i) engine.Pass(0.5);
  // The wait above ends after 100 passes of 0.5, so a clock that did not move fails here instead
  // of hanging the test.
  EXPECT_GE(clock.Now() - before, std::chrono::hours(24));
  Picture("debug_tomorrow");

  // Closing and opening the panel gives the manual its chance to come by itself.
  Tap("gridParent/closeButton");
  Tap("debugButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("DebugManualWindow")) << "it was told not to come again";

  Choose("5", "1");
  Await("offerSearch");
  ASSERT_EQ(Hand::Type("offerSearch", "SchoolLevel"), "");
  engine.Pass(0.5);
  Picture("debug_screens");
  // An offer is enough to open a screen; the name typed further down goes through OkButton and
  // leads to a field for arguments.
  Tap("offer#0");
  Await("enhancementButton");
  EXPECT_FALSE(IsSeen("gridParent/closeButton"));

  Tap("debugButton");
  Choose("5", "1");
  Await("offerSearch");
  ASSERT_EQ(Hand::Type("offerSearch", "ItemDetailWindow"), "");
  Tap("DebugInputFieldWindow/OkButton");
  Await("inputField");
  engine.Pass(1);
  Picture("debug_arguments");
  // Emptied first, so that the JSON typed next is all that the window is opened with.
  Hand::Find("inputField").Set("text", "");
  ASSERT_EQ(Hand::Type("inputField", R"({"ThingType": 1, "ThingId": 10001})"), "");
  Tap("DebugInputFieldWindow/OkButton");
  Await("ItemDetailWindow");
  engine.Pass(1);
  Picture("debug_arguments_taken");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(DebugWalk, DevelopersReadStatesAndPlayAScene) {
  // Cancelled without the tick, which is why the manual is there again for CloseManual further
  // down.
  Tap("DebugManualWindow/CancelButton");
  auto script = Await(Get<IEpisodeService>().DownloadSceneFrameMasters(41021));
  Choose("0", "13");
  Await("textView");
  engine.Pass(1);
  Picture("debug_maze");
  Tap("DebugTextWindow/CancelButton");
  CloseManual();  // came back with the panel
  Choose("0", "14");
  engine.Pass(0.5);
  Picture("debug_tutorials");
  Tap("debugButton");

  Choose("3", "0");
  Await("inputArea");
  ASSERT_EQ(Hand::Type("inputArea", std::string(script.at(0)->ConfigurationJson)), "");
  engine.Pass(0.5);
  Picture("debug_scene_typed");
  Tap("DebugInputFieldWindow/OkButton");
  Await("advance", 30);
  engine.Pass(2);
  Picture("debug_scene");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(DebugWalk, DevelopersLookAtAssetsAndFightAnyBattle) {
  CloseManual();
  // Leaves its window open for further taps, so the caller has to cancel it before the next
  // command.
  auto look = [&](const char* tab, const char* command, const char* item, const char* picture) {
    Choose(tab, command);
    Await(item);
    engine.Pass(1);
    Tap(item);
    engine.Pass(1.5);
    Picture(picture);
  };
  look("2", "0", "group#7", "debug_ui");
  Tap("key#0");
  engine.Pass(1);
  Picture("debug_ui_picture");
  Tap("DebugAssetViewWindow/CancelButton");
  look("2", "1", "group#0", "debug_illust");
  Tap("key#0");
  Tap("shape#1");
  engine.Pass(1);
  Picture("debug_illust_icon");
  Tap("DebugAssetViewWindow/CancelButton");
  look("2", "2", "group#2", "debug_spine");
  Tap("key#0");
  engine.Pass(1.5);
  Tap("nextAnimationButton");
  engine.Pass(1);
  Picture("debug_spine_shy");
  Tap("DebugAssetViewWindow/CancelButton");
  look("2", "3", "track#0", "debug_sound");
  Tap("playButton");
  engine.Pass(1);
  Tap("DebugSoundWindow/CancelButton");
  look("2", "6", "enemy#0", "debug_enemy");
  Tap("DebugEnemyAssetViewWindow/CancelButton");

  look("5", "10", "category#1", "debug_places");
  Tap("location#0");
  engine.Pass(0.5);
  Tap("node#0");
  Await("HomeButton", 400);
  Picture("debug_battle");
  EXPECT_THAT(errors, testing::IsEmpty());
}
