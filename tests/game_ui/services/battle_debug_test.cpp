/*
 * Checks that a battle copied to the clipboard can be played again. Copied fills the active
 * arguments and lets the service write them out as text, from which the client rebuilds the battle
 * as it was, or the server calculates it anew. Texts that hold no battle must be turned down
 * without an exception.
 */
#include "api/endpoints/character.h"
#include "api/records/battle.h"
#include "api/records/maze.h"
#include "game_ui/services/battle_arguments.h"
#include "game_ui/services/battle_debug_service.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;

struct BattleDebugTest : ServicesTest {
  IBattleDebugService& service = root.Get<IBattleDebugService>();

  std::string Copied(RealBattleResult result) {
    service.ActiveBattleArguments = std::make_shared<BattleArguments>();
    service.ActiveBattleArguments->Result = std::move(result);
    service.ActiveBattleArguments->BattleType = BattleTypes::Maze;
    // A negative number, to show that the sign survives the way to the clipboard and back.
    service.ActiveBattleArguments->WayBack.VictoryAdditionalMoveBackCount = -1;
    service.CopyActiveArgumentsAsMessagePackObjectToClipBoard();
    return platform.Clipboard;
  }
};

TEST_F(BattleDebugTest, ACopiedBattleIsPlayedAgain) {
  auto replay = service.CreateClientReplayBattleArguments(Copied({.DebugData = "seed", .IsSuccess = true}));
  EXPECT_EQ(replay->BattleType, BattleTypes::Maze);
  EXPECT_EQ(replay->WayBack.VictoryAdditionalMoveBackCount, -1);
  EXPECT_EQ(replay->Result->DebugData, "seed");

  // The server's message is shown to the player, and the arguments still come back, with a Result
  // that has not succeeded.
  api.Answers(PostApiBattleStartDebug, RealBattleResult{.ExceptionMessage = "no such seed"});
  auto anew = ResultOf(service.CreateServerReplayBattleArguments(platform.Clipboard));
  EXPECT_FALSE(anew->Result->IsSuccess);
  EXPECT_THAT(errors.Shown, ElementsAre("no such seed"));
}

TEST_F(BattleDebugTest, OtherTextsAreNoBattles) {
  // No battle is active, so the clipboard stays as it was.
  service.CopyActiveArgumentsAsJsonToClipBoard();
  EXPECT_EQ(platform.Clipboard, "");
  EXPECT_FALSE(service.CreateClientReplayBattleArguments("{"));
  EXPECT_FALSE(service.CreateClientReplayBattleArguments("null"));
  // The outer JSON is well formed but its content is no battle. The client still returns
  // arguments, with a failed Result, so callers have to check IsSuccess as well as null.
  auto garbage = R"({"BattleType":2,"MessagePackObject":"AAAA"})";
  EXPECT_FALSE(service.CreateClientReplayBattleArguments(garbage)->Result->IsSuccess);
  EXPECT_FALSE(ResultOf(service.CreateServerReplayBattleArguments(garbage)));
}
