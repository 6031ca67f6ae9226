/*
 * Sends the jump helper to each kind of goal and compares the page key and arguments that reach a
 * navigator which just records them, so no page has to be built. The fixture registers that
 * recorder and the local settings before it asks the container for the helper. Every jump starts
 * with an empty list of views, so an expectation sees the latest jump alone. The last test uses
 * the plain screen fixture instead, because it needs a real notice on the screen to tap away.
 */
#include "api/connection/connection_manager.h"
#include "api/connection/function_blocker.h"
#include "api/records/event.h"
#include "api/records/gacha.h"
#include "api/records/maze.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "app/local_settings.h"
#include "game_ui/event/event.h"
#include "game_ui/maze/maze.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/maintenance_gate.h"
#include "game_ui/shop/shop.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Scopes = IFunctionBlocker::FeatureMaintenanceScopes;

namespace {

/// Where the player was led, and with what.
struct Screens : IGameNavigator {
  std::vector<std::string> Views;
  ArgsPtr Args;
  Task<> MoveToComponent(std::string key, ArgsPtr args, Flags) override {
    // Windows come through here as well, so pages and windows end up in one list. A move to a
    // scene leaves no trace in it.
    Views.push_back(key);
    Args = args;
    co_return;
  }
  Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd) override {
    return MoveToComponent(key, args, flags);
  }
  Task<> MoveToScene(std::string, ArgsPtr, Flags) override { co_return; }
  Task<> MoveBack(int) override { co_return; }
  bool IsInFront(const ArgsPtr&) const override { return true; }
  void ClearNavigationStack() override {}
};

struct JumpTest : ScreenTest {
  Screens screens;
  LocalSettingsManager settings;
  IJumpHelper* jumps;

  JumpTest() {
    // The replacements go in before the helper is requested; a helper built earlier could already
    // hold other ones.
    root.ExistingAs<IGameNavigator>(screens);
    root.ExistingAs<ILocalSettingsManager>(settings);
    jumps = &root.Get<IJumpHelper>();
  }
  // The result doesn't tell whether a page was opened: a jump can return true and leave the list
  // empty. Args aren't cleared, so they are those of the last recorded move.
  bool Jump(opt<JumpTypes> type, opt<i64> value = {}, opt<JumpTypes> from = {}) {
    screens.Views.clear();
    return ResultOf(jumps->MoveTo(type, value, from));
  }
};

}  // namespace

TEST_F(JumpTest, LeadsToTheFeatureWithItsTarget) {
  EXPECT_TRUE(Jump(JumpTypes::LimitedTimeShop, 12));
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/Shop"));
  auto& shop = (*screens.Args.As<ShopArgs>());
  EXPECT_EQ(shop.CategoryType, ShopCategoryTypes::LimitedTime);
  EXPECT_EQ(*shop.ShopProductMasterId, 12);

  EXPECT_FALSE(Jump(JumpTypes::Gacha, 1, JumpTypes::Gacha));
  EXPECT_FALSE(Jump({}));
  EXPECT_THAT(screens.Views, IsEmpty());
}

TEST_F(JumpTest, ASceneThatIsGoneLeadsToTheLibrary) {
  auto local = settings.Load();
  // Saved through the manager that the container hands out, so that the choice is already stored
  // when the story is asked for.
  local->Scenario.DoNotShowVoiceDownload = true;
  settings.Save(local);
  db.Update({SceneMaster{.Id = 3, .EpisodeMasterId = 1}});
  // The value is the id of a scene. Scene 3 has a row and opens the scenario; 4 has none, so the
  // jump reports false and yet moves, to the page of episodes.
  EXPECT_TRUE(Jump(JumpTypes::Story, 3));
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/Scenario"));
  EXPECT_FALSE(Jump(JumpTypes::Story, 4));
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/Episode"));
}

TEST_F(JumpTest, TheWayToAnEventDependsOnItsKindAndTime) {
  constexpr std::chrono::hours Hour{1};
  // With the clock between the two start dates, event 1 has been running for an hour and event 2
  // starts in an hour.
  db.Update({
      EventMaster{.Id = 1, .EventGroupMasterId = 9, .Type = EventTypes::EventQuest, .StartDate = time.Date - Hour},
      EventMaster{.Id = 2, .EventGroupMasterId = 9, .Type = EventTypes::Challenge, .StartDate = time.Date + Hour},
  });
  EXPECT_TRUE(Jump(JumpTypes::Event, 1));
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/MainQuest"));
  EXPECT_TRUE(Jump(JumpTypes::Event, 2));  // not open yet
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/ChallengeEvent"));
  // The page is given the event's group, 9, and not the id 2 that the jump was made with.
  EXPECT_EQ(screens.Args.As<ChallengeEventArgs>()->EventGroupMasterId, 9);
  // Without an id there is no event to look up: the jump still counts as done but leads nowhere.
  EXPECT_TRUE(Jump(JumpTypes::Event));
  EXPECT_THAT(screens.Views, IsEmpty());
}

TEST_F(JumpTest, SimulationsBeginWithAChoiceOnceThatIsOpen) {
  db.Update({UnlockFunctionMaster{.Id = 4, .UnlockFunctionType = UnlockFunctionTypes::AttributeBattleSimulator}});
  Jump(JumpTypes::Simulation);
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/SimulateStageSelection"));
  // The master row alone doesn't open the choice. The player's own row must name it, here 1
  // pointing to 4, before the same jump goes to the other page.
  db.Update({UnlockFunction{.Id = 1, .UnlockFunctionMasterId = 4}});
  Jump(JumpTypes::Simulation);
  EXPECT_THAT(screens.Views, ElementsAre("GameUi/Simulate"));
}

TEST_F(JumpTest, WhatThisEditionLeavesOutIsAnnounced) {
  // Both count as handled, because the toast is the answer. The first text is built from the name
  // of the jump type, the second has a name of its own.
  EXPECT_TRUE(Jump(JumpTypes::Unknown));
  EXPECT_TRUE(Jump(JumpTypes::Recollection));
  EXPECT_THAT(toasts.Texts,
              ElementsAre("Unknownへのジャンプ機能はマスター版で実装予定です", "回想はマスター版で実装予定です"));
}

TEST_F(ScreenTest, AClosedFeatureSaysSoAndStaysClosed) {
  // Bit 3 closes the maze and leaves the shop open, as the gatekeeper's answer below shows.
  root.Get<IFunctionBlockerOnEntry>().UpdateFunctionMaintenanceFlags(1 << 3);
  // The second round proves that dismissing the notice doesn't let the player in. The move ends
  // with the tap on the button, and Pass must come first so that the notice is there to be tapped.
  for (int i = 0; i < 2; ++i) {
    auto move = MoveTo(Navigator(), MazeArgs{});
    Pass();
    EXPECT_THAT(TextOf("titleText"), testing::HasSubstr("機能メンテナンス"));
    Tap("CancelButton");
    EXPECT_TRUE(move.IsDone());
  }
  EXPECT_TRUE(ResultOf(root.Get<IUCSGatekeeper>().MayEnter(Navigator(), ShopArgs::Page)));
  // The text is made from the scope alone: the shop is open here and still gets its message.
  EXPECT_EQ(GetFunctionMaintenanceMessage(Scopes::Shop),
            "現在ショップは、メンテナンス中になります。\n完了まで今しばらくお待ちください。");
}
