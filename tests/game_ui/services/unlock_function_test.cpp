#include "api/endpoints/home.h"
#include "api/records/chat.h"
#include "api/records/gacha.h"
#include "api/records/maze.h"
#include "api/records/quest.h"
#include "api/records/tutorial.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/unlock_function_service.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

/// The maze opens with a trigger, the school's levels are open to all, and circles are unknown.
struct UnlockFunctionTest : ScreenTest {
  TestJumps jumps;
  IUnlockFunctionService& service;

  UnlockFunctionTest() : service((root.ExistingAs<IJumpHelper>(jumps), root.Get<IUnlockFunctionService>())) {
    db.Update({
        UnlockFunctionMaster{.Id = 1,
                             .Name = "迷宮",
                             .Description = "迷宮で鉱石を集めましょう",
                             .UnlockFunctionType = UnlockFunctionTypes::Maze,
                             .JumpType = JumpTypes::CharacterTop,
                             .JumpTargetId = 5,
                             .EffectJson = R"({"performances":[{"performAt":"Maze"}]})"},
        UnlockFunctionTriggerMaster{.Id = 1, .UnlockFunctionMasterId = 1, .Description = "1-10クリアで解放"},
        UnlockFunctionTriggerMaster{.Id = 2, .UnlockFunctionMasterId = 1, .Description = "ランク5で解放"},
        UnlockFunctionMaster{.Id = 2, .Name = "指揮", .UnlockFunctionType = UnlockFunctionTypes::SchoolLevel},
    });
  }
  void Open(UnlockFunctionViewPhases phase) {
    db.Update({UnlockFunction{.Id = 1, .UnlockFunctionMasterId = 1, .UnlockFunctionViewPhase = phase}});
  }
};

TEST_F(UnlockFunctionTest, AFeatureIsLockedThenNewThenPlain) {
  using enum UnlockFunctionViewPhases;
  auto maze = [&] { return service.Retrieve(UnlockFunctionTypes::Maze); };
  auto condition = "1-10クリアで解放";
  EXPECT_THAT(maze(), FieldsAre(db.UnlockFunctionsMaster[1], false, false, false, condition));
  Open(None);
  EXPECT_THAT(maze(), FieldsAre(db.UnlockFunctionsMaster[1], false, false, false, condition));
  Open(Notification);
  EXPECT_THAT(maze(), FieldsAre(db.UnlockFunctionsMaster[1], true, false, false, condition));
  Open(OpenViewed);
  db.Update({UnlockFunctionTutorial{.Id = 1, .UnlockFunctionMasterId = 1}});
  EXPECT_THAT(service.RetrieveByPerformAt("Maze"), FieldsAre(db.UnlockFunctionsMaster[1], true, true, true, condition));

  EXPECT_THAT(service.Retrieve(UnlockFunctionTypes::SchoolLevel),
              FieldsAre(db.UnlockFunctionsMaster[2], true, false, false, ""));
  EXPECT_FALSE(service.CanAccessFunction(UnlockFunctionTypes::SchoolLevel));
  EXPECT_FALSE(service.RetrieveByPerformAt("Spot").CanAccess);
  EXPECT_FALSE(service.CanAccess(UnlockFunctionTypes::Circle));
  EXPECT_THAT(std::exchange(Complaints, {}), ElementsAre("The game's data have no feature Circle"));
}

TEST_F(UnlockFunctionTest, AJumpAsksForWhatItLeadsTo) {
  db.Update({UnlockFunctionMaster{.Id = 3, .UnlockFunctionType = UnlockFunctionTypes::AttributeBattleSimulator},
             UnlockFunctionMaster{.Id = 4, .UnlockFunctionType = UnlockFunctionTypes::BattleSimulator},
             UnlockFunctionTriggerMaster{.Id = 3, .UnlockFunctionMasterId = 3, .Description = "属性"}});
  EXPECT_THAT(service.CanAccess(JumpTypes::Simulation), FieldsAre(true, ""));
  EXPECT_THAT(service.CanAccess(JumpTypes::Simulation, 2), FieldsAre(false, "属性"));
  EXPECT_THAT(service.CanAccess(JumpTypes::Maze), FieldsAre(false, "1-10クリアで解放"));
  EXPECT_THAT(service.CanAccess(JumpTypes::Gacha), FieldsAre(true, ""));
}

TEST_F(UnlockFunctionTest, TheFirstTapExplainsAFeatureAndTellsTheServer) {
  auto explained = service.OpenUnlockWindow(UnlockFunctionTypes::Maze);
  Pass();
  EXPECT_EQ(TextOf("TextModalWindow/body"), "迷宮で鉱石を集めましょう");
  EXPECT_THAT(api.Asked, IsEmpty()) << "who is led elsewhere has not been told";
  Tap("TextModalWindow/CancelButton");
  EXPECT_THAT(api.Asked, ElementsAre("PostApiUnlockFunctionOpenViewed /api/unlockFunction/1/openViewed"));
  EXPECT_TRUE(explained.IsDone());
}

TEST_F(UnlockFunctionTest, AnAnnouncedFeatureIsOneTapAway) {
  auto moved = service.OpenUnlockFunctionWindow(1, JumpTypes::Gacha);
  Pass();
  EXPECT_EQ(TextOf("UnlockFeatureWindow/body"), "迷宮の解放条件を満たしました！");
  Tap("UnlockFeatureWindow/OkButton");
  EXPECT_TRUE(ResultOf(moved));
  EXPECT_THAT(jumps.Made, ElementsAre(FieldsAre(JumpTypes::CharacterTop, 5, JumpTypes::Gacha, 1)));

  auto stayed = service.OpenUnlockFunctionWindow(2);  // leads nowhere
  Pass();
  EXPECT_FALSE(Hand::Find("UnlockFeatureWindow/OkButton"));
  Tap("UnlockFeatureWindow/CancelButton");
  EXPECT_FALSE(ResultOf(stayed));
  EXPECT_THAT(api.Asked, IsEmpty());
}
