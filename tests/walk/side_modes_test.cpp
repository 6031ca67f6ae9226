#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/mining/mining.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/spots/spots.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

struct SideWalk : Walk {
  standin::Player& Own() { return *server->NewestPlayer(); }
  i32 Friendship() {
    i32 points = 0;
    for (auto& student : Own().All<Character>())
      points += 1000 * student->AffectionLevel + student->AffectionLevelPoint;
    return points;
  }
  void BeginMiningLesson() {
    GoHome();
    constexpr auto Lesson = int(TutorialStageTypes::Mining) - 1;
    Own().Edit(Own().Only<Tutorial>(),
               [](Tutorial& tutorial) { tutorial.ClearedStages[Lesson / 32] &= ~(1 << Lesson % 32); });
    Ask(PostApiDebugGiveMoney, 1);  // the client learns of it
    Open(Navigator(), IdleActivityWindowArgs()).Forget();
    Await("guideText");
    engine.Pass(2);
  }
  void PassStory(std::string_view until) {
    for (int i = 0; i < 4000 && !IsSeen(until); ++i) {
      for (auto* told : {"choice0", "advance"}) {
        if (IsSeen(told)) (void)Hand::Tap(told);
      }
      engine.Pass(0.05);
    }
    ASSERT_TRUE(IsSeen(until)) << until;
  }
};

TEST_F(SideWalk, AnAfternoonIsSpentWithAFriend) {
  GoHome();
  MoveTo(Navigator(), SpotArgs()).Forget();
  Await("area");
  engine.Pass(2);
  Picture("spots");
  auto isTold = [this] {
    return std::ranges::all_of(Own().All<SpotAreaOpen>(), [](auto& area) { return area->IsFirstView; });
  };
  EXPECT_TRUE(isTold());

  Tap("guideButtonHole");
  Await("decisionButton");
  engine.Pass(1);
  Tap("resetButton");
  Tap("character#1");
  engine.Pass(0.5);
  Picture("spots_meetup");
  Tap("decisionButton");
  Await("area");
  engine.Pass(1);
  auto meeting = Own().Only<SpotMeeting>()->CharacterMasterIds;
  ASSERT_EQ(meeting.size(), 3u);
  EXPECT_TRUE(meeting[0]);
  EXPECT_FALSE(meeting[1]);

  Tap("area#0");
  Await("pin");
  engine.Pass(2);
  Picture("spot_area");
  auto before = Friendship();
  Tap("pin#0");
  Await("LoveEventConfirmWindow/OkButton");
  engine.Pass(1);
  Picture("spot_confirm");
  Tap("skipToggleButton");  // she has something to tell, so this is refused
  Tap("LoveEventConfirmWindow/OkButton");
  engine.Pass(1);
  if (IsSeen("EpisodeVoiceSetting/OkButton")) Tap("EpisodeVoiceSetting/OkButton");
  PassStory("closeButton");
  engine.Pass(1.5);
  Picture("spot_result");
  EXPECT_THAT(TextOf("afficationPointText"), testing::HasSubstr(std::to_string(Friendship() - before)));
  EXPECT_GT(Friendship(), before);
  EXPECT_EQ(Own().Only<SpotDaily>()->Count, 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SideWalk, WhoHasNothingNewToTellCanBeMetInPassing) {
  GoHome();
  auto& world = server->TheWorld();
  auto area = world.Find<SpotAreaMaster>(2);
  auto point = world.With<&SpotAreaPointMaster::SpotAreaMasterId>(area->Id);
  for (auto& there : world.AllWith<&SpotCharacterMaster::SpotAreaPointMasterId>(point->Id)) {
    Get<IApiClient>()(PostApiDebugGiveThing, opt(ThingTypes::Character), opt(i64(there->CharacterMasterId)),
                      opt<i32>(1))
        .Forget();
    engine.Pass(0.5);
    for (auto& episode : world.AllWith<&EpisodeMaster::SpotCharacterMasterId>(there->Id)) {
      Own().Add(Episode{.EpisodeMasterId = episode->Id, .IsRead = true});
    }
  }
  Start();  // the client learns of it
  Tap("startButton");
  Arrive();
  auto before = Friendship();
  MoveTo(Navigator(), SpotAreaArgs{area->Id}).Forget();
  Await("pin");
  engine.Pass(1);
  Tap("pin");
  Await("LoveEventSelectorWindow");
  engine.Pass(1);
  Picture("spot_selector");
  Tap("LoveEventSelectorWindow/card#1");
  Await("skipToggleButton");
  Tap("skipToggleButton");
  Tap("LoveEventConfirmWindow/OkButton");
  Await("closeButton");
  EXPECT_GT(Friendship(), before);
  Tap("closeButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("pin"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SideWalk, WhatWasFoundIsReceivedAndHurriedOn) {
  GoHome();
  Open(Navigator(), IdleActivityWindowArgs()).Forget();
  Await("guideReceiveHole");
  engine.Pass(1.5);
  Picture("mining");
  EXPECT_THAT(TextOf("timeText"), testing::MatchesRegex("[0-9]+:[0-5][0-9]:[0-5][0-9]"));
  auto money = [this] { return Own().Only<Currency>()->Money; };
  auto before = money();
  Tap("guideReceiveHole");
  Await("RewardModalWindow/OkButton");
  engine.Pass(1);
  EXPECT_GT(money(), before);
  Tap("RewardModalWindow/OkButton");
  engine.Pass(2);
  before = money();
  Tap("guideSkipHole");
  engine.Pass(1);
  if (IsSeen("IdleActivitySkipWindow/OkButton")) {
    Picture("mining_skip");
    Tap("IdleActivitySkipWindow/OkButton");
  }
  Await("RewardModalWindow/OkButton");
  EXPECT_GT(money(), before);
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  Tap("bonusListButton");
  Await("IdleActivityBonusListWindow/CancelButton");
  engine.Pass(1);
  Picture("mining_bonus");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SideWalk, TheFirstFindsThatAreHurriedOnAreAPresent) {
  BeginMiningLesson();
  auto gems = Own().Only<Currency>()->FreeGem, money = Own().Only<Currency>()->Money;
  Picture("mining_lesson");
  Tap("guideText");
  engine.Pass(2);
  Picture("mining_lesson_skip");
  Tap("guideSkipHole");
  Await("RewardModalWindow/OkButton");
  EXPECT_GT(Own().Only<Currency>()->Money, money);
  EXPECT_EQ(Own().Only<Currency>()->FreeGem, gems);
  engine.Pass(1);
  Tap("RewardModalWindow/OkButton");
  Await("guideText");
  engine.Pass(2);
  Picture("mining_lesson_over");
  Tap("guideText");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The second answer has nothing left to give.
TEST_F(SideWalk, ThePresentOfALessonIsShownAlsoAfterASecondTry) {
  BeginMiningLesson();
  Tap("guideText");
  engine.Pass(2);
  line.Loses = [losses = 1](auto& url) mutable { return url.contains("/tutorial/progress") && losses-- > 0; };
  Tap("guideSkipHole");
  Tap("emergency/OkButton");
  Await("RewardModalWindow/reward", 30);
  engine.Pass(1);
  Picture("mining_lesson_again");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SideWalk, ASimulationLeadsToItsNextStage) {
  GoHome();
  MoveTo(Navigator(), SimulateArgs()).Forget();
  engine.Pass(2);
  PassStory("gate");  // of how the simulations came about
  engine.Pass(2);
  Picture("simulate");
  Tap("gate#0");
  Await("stage");
  engine.Pass(1.5);
  Picture("simulate_stages");
  Tap("stage#0");
  Await("sortieButton");
  engine.Pass(1);
  Picture("simulate_preparation");
  Tap("sortieButton");
  for (int i = 0; i < 400 && !(IsSeen("stage") || IsSeen("gate")); ++i) {
    for (auto* told : {"skipButton", "NextButton", "OkButton", "button"}) {
      if (IsSeen(told)) (void)Hand::Tap(told);
    }
    engine.Pass(0.3);
  }
  Await("stage");
  engine.Pass(1.5);
  Picture("simulate_won");
  EXPECT_EQ(TextOf("stageText"), "2");
  auto course = server->TheWorld().All<SimulationMaster>().front()->LocationMasterId;
  EXPECT_EQ(Own().With<&Location::LocationMasterId>(course)->ClearedSequence, 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}
