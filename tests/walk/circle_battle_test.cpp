#include "game_ui/services/circle_battle.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/circle/circle.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct CircleBattleWalk : Walk {
  /// At home, as a member of a circle of neighbours.
  void Join() {
    GoHome();
    Ask(PostApiCircleJoinRequest, text("C00000001"));
  }
  void Visit(const std::string& phase) {
    server->Set().circleBattle = phase;
    MoveTo(Navigator(), CircleBattleTopArgs{}).Forget();
    Await("leaderMessage");
    engine.Pass(1.5);
  }
  void GoToTheBoss() {
    Tap("startButton");
    Await("contributeRankingButton");
    engine.Pass(1.5);
  }
  /// Reads what is celebrated, and tells how many windows that were.
  int Celebrate() {
    int windows = 0;
    for (int i = 0; i < 40; ++i) {
      for (auto* window : {"ResultRewardWindow/button", "CircleBattleResultRewardWindow/button"}) {
        if (!IsSeen(window)) continue;
        engine.Pass(1);
        Picture("circle_battle_reward" + std::to_string(++windows));
        (void)Hand::Tap(window);
      }
      engine.Pass(0.1);
    }
    return windows;
  }
  one<CircleBattleMember> Own() { return server->NewestPlayer()->Only<CircleBattleMember>(); }
  /// From the preparation back to the boss.
  void Fight() {
    Tap("sortieButton");
    Await("HomeButton", 400);
    Tap(IsSeen("NextButton") ? "NextButton" : "ReplayButton");
    Await("contributeRankingButton", 40);
    engine.Pass(2);
  }
};

TEST_F(CircleBattleWalk, AMemberFightsTheBossAndStandsInTheRankings) {
  Join();
  Visit("firstHalf");
  Picture("circle_battle_top");
  GoToTheBoss();
  Picture("circle_battle_location");

  Tap("startButton");
  Await("difficulty");
  engine.Pass(1);
  Picture("circle_battle_difficulty");
  Tap("difficulty#0");
  Await("sortieButton");
  engine.Pass(1);
  Picture("circle_battle_preparation");
  Fight();
  EXPECT_GT(Own()->LastAttackDamage, 0);
  Picture("circle_battle_after");
  EXPECT_EQ(Hand::Find("previousDamage").Get("value").AsText(), ToUiString(Own()->LastAttackDamage));

  Tap("guideMockBattleButtonHole");
  Await("difficulty");
  Tap("CancelButton");
  engine.Pass(1);

  Tap("contributeRankingButton");
  Await("rankCard");
  engine.Pass(1.5);
  Picture("circle_battle_members");
  EXPECT_TRUE(IsSeen("podium"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleBattleWalk, TheSeasonGoesOnToItsLastReward) {
  Join();
  Visit("waiting");
  GoToTheBoss();
  EXPECT_GT(Celebrate(), 0) << "the first boss is beaten";
  Picture("circle_battle_waiting");
  EXPECT_EQ(TextOf("enemyName"), "？？？");
  EXPECT_FALSE(IsSeen("startButton"));

  Visit("secondHalf");
  GoToTheBoss();
  Celebrate();
  Picture("circle_battle_second");
  Tap("startButton");
  Await("sortieButton");
  engine.Pass(1);
  Fight();
  EXPECT_GT(Own()->SecondHalfTotalDamage, 0);
  Celebrate();
  Picture("circle_battle_second_after");
  MoveTo(Navigator(), CircleArgs{}).Forget();
  Await("battleProgress");
  EXPECT_EQ(TextOf("battleProgress"), "討伐数");

  Visit("ended");
  EXPECT_EQ(Celebrate(), 1) << "the circle's place is paid";
  Picture("circle_battle_ended");
  Visit("ended");
  EXPECT_EQ(Celebrate(), 0);
  EXPECT_EQ(Asked("ranking/getReward"), 1) << "once";
  Tap("rankingButton");
  Await("rankCard");
  engine.Pass(1.5);
  Picture("circle_battle_ranking");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The second boss waits for the circle then, and no clock tells how long.
TEST_F(CircleBattleWalk, WhoeverIsSlowIsToldWhatToDoAndNoTimeThatIsOver) {
  Join();
  Visit("firstHalf");
  EXPECT_TRUE(TextOf("phaseTitle").ends_with("襲来まで"));
  EXPECT_TRUE(IsSeen("nextPhaseTimeRemaining"));
  auto now = Get<IAdjustedTime>().Now();
  auto& db = Get<IMemoryDB>();
  auto next = *db.LocationNodesMaster.GetByLocationMasterId[CurrentCircleBattle(db, now).SecondHalf->Id].First();
  next.UnlockDate = now - std::chrono::hours(1);
  db.Update({next});
  Visit("firstHalf");
  Picture("circle_battle_slow");
  EXPECT_TRUE(TextOf("phaseTitle").ends_with("討伐で解放"));
  EXPECT_FALSE(IsSeen("nextPhaseTimeRemaining"));
  GoToTheBoss();
  Picture("circle_battle_slow_location");
  EXPECT_FALSE(IsSeen("timeRemaining"));
}

TEST_F(CircleBattleWalk, WhatOthersHaveWonIsToldAlsoWhenTheFightingIsOver) {
  Join();
  Visit("ended");
  Celebrate();
  Picture("circle_battle_results");
  EXPECT_EQ(Hand::Find("startButton").Get("badge").AsText(), "!");
  GoToTheBoss();
  EXPECT_GT(Celebrate(), 0);
  EXPECT_FALSE(IsSeen("period")) << "until when one could fight";
  EXPECT_FALSE(Await(Get<IApiClient>()(PostApiCircleBattleGet))->ReceivedThingExists);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleBattleWalk, ARewardThatComesWhenThePlayerHasLeftIsToldAtHome) {
  Join();
  line.Delay = 3;
  Visit("ended");
  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  engine.Pass(10);
  EXPECT_EQ(Asked("ranking/getReward"), 1);
  EXPECT_FALSE(IsSeen("ResultRewardWindow"));
  line.Delay = 0.1;
  Tap("startButton");
  for (int i = 0; i < 200 && !IsSeen("ResultRewardWindow"); ++i) CloseWhatIsTold();
  EXPECT_EQ(Celebrate(), 1);
}

TEST_F(CircleBattleWalk, WhoeverIsTooLateIsToldSoAndGoesHome) {
  Join();
  server->Set().circleBattle = "ended";
  Ask(GetApiCircleMyCircle);
  server->Set().secondsAhead += 3 * 24 * 3600;
  MoveTo(Navigator(), CircleBattleTopArgs{}).Forget();
  Await("CancelButton");
  engine.Pass(0.5);
  Picture("circle_battle_late");
  Tap("CancelButton");
  Arrive();
}

/// Where it was fought no longer matters.
TEST_F(CircleBattleWalk, ASeasonThatIsOverHasItsPlaceAlsoWithoutItsMaps) {
  Join();
  server->Set().circleBattle = "ended";
  Ask(GetApiCircleMyCircle);
  auto& db = Get<IMemoryDB>();
  for (auto node : db.LocationNodesMaster) {
    if (!node->UnlockDate) continue;
    auto open = *node;
    open.UnlockDate = {};
    db.Update({open});
  }
  ASSERT_FALSE(CurrentCircleBattle(db, Get<IAdjustedTime>().Now()).IsComplete());
  Visit("ended");
  EXPECT_EQ(Celebrate(), 1);
}

TEST_F(CircleBattleWalk, ASeasonBeginsWithItsStory) {
  Join();
  auto& db = Get<IMemoryDB>();
  auto master = *db.CircleBattlesMaster.First();
  auto story = db.EpisodesMaster.First([&](auto& episode) {
    bool isRead = bool(db.Episodes.First([&](auto& own) { return own.EpisodeMasterId == episode.Id && own.IsRead; }));
    return !isRead && !db.ScenesMaster.GetByEpisodeMasterId[episode.Id].empty();
  });
  ASSERT_TRUE(story);
  master.IntroductionEpisodeMasterId = story->Id;
  db.Update({master});
  MoveTo(Navigator(), CircleBattleTopArgs{}).Forget();
  Await("advance", 30);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleBattleWalk, RankingsShowTheFirstAndTheirGoalsArePaidOnce) {
  Join();
  auto& world = server->TheWorld();
  auto hard = world.With<&LocationMaster::Type>(static_cast<i64>(LocationTypes::Hard))->Id;
  Ask(PostApiDebugModifyLocation, opt<i64>(hard), opt<i32>(4));

  MoveTo(Navigator(), RankingArgs{}).Forget();
  Await("playerCard");
  engine.Pass(1.5);
  Picture("ranking");
  Tap("playerCard#1");
  Await("achievementRewardButton");
  engine.Pass(1.5);
  Picture("ranking_details");
  EXPECT_NE(TextOf("rankText").find("位"), std::string::npos) << TextOf("rankText");

  Tap("achievementRewardButton");
  Await("goal");
  engine.Pass(1);
  Picture("ranking_goals");
  Tap("goal#0");
  Await("RankingWindow/rankCard");
  engine.Pass(1);
  Picture("ranking_achievers");
  Tap("RankingWindow/CancelButton");
  engine.Pass(1);
  Tap("RankingAchievementRewardWindow/OkButton");
  Await("RewardModalWindow");
  engine.Pass(1);
  Picture("ranking_reward");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  Tap("RankingAchievementRewardWindow/OkButton");  // says that there is nothing more
  engine.Pass(1);
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox");
  engine.Pass(1);
  Hand::Back();
  Tap("achievementRewardButton");
  Tap("RankingAchievementRewardWindow/OkButton");  // still nothing, also after another page
  engine.Pass(1);
  EXPECT_EQ(Asked("/receive"), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(CircleBattleWalk, ARankingIsFoundByWhatItIsAbout) {
  Join();
  MoveTo(Navigator(), RankingDetailsArgs{.Category = RankingGroupCategories::Maze}).Forget();
  Await("rankCard");
  EXPECT_EQ(TextOf("rankingName"), "メイズ探索");
}

TEST_F(CircleBattleWalk, WhoLooksOnWhenTheFightingEndsIsPaidAtOnce) {
  Join();
  Visit("secondHalf");
  server->Set().circleBattle = "ended";
  Ask(GetApiCircleMyCircle);
  EXPECT_EQ(Celebrate(), 1);
}

TEST_F(CircleBattleWalk, WhoLooksOnWhenTheSeasonEndsIsToldSoAndGoesHome) {
  Join();
  Visit("secondHalf");
  GoToTheBoss();
  Celebrate();
  server->Set().circleBattle = "ended";
  Ask(GetApiCircleMyCircle);
  engine.Pass(3);
  Picture("circle_battle_closed");
  EXPECT_FALSE(IsSeen("startButton")) << "nobody fights any more";
  server->Set().secondsAhead += 3 * 24 * 3600;
  Ask(GetApiCircleMyCircle);
  Await("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("circle_battle_over");
  Tap("TextModalWindow/CancelButton");
  Arrive();
}
