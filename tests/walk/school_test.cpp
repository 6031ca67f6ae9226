/*
 * Plays the school's pages as a player would: each test begins with GoHome, opens a page through
 * the navigator, taps elements by name and waits for others to appear. What the screen says is
 * then held against the rows the server keeps, read through Own, or against the client's own
 * IMemoryDB. Debug requests and direct edits of rows prepare a state that would take long to play
 * for. When a test moves the server's clock, it makes a small request right after, because the
 * client learns the date from an answer.
 */
#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "base/text_format.h"
#include "game_ui/home/home.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/school_level/school_level.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/volunteer/volunteer.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct SchoolWalk : Walk {
  // Gives the server's rows of the player, not the client's copy, so a check made through it
  // proves that a change has really arrived there. The pointer isn't checked for null: a player
  // must exist before the first call.
  standin::Player& Own() { return *server->NewestPlayer(); }
};

TEST_F(SchoolWalk, ASpiritOfTheSchoolRisesAsFarAsItIsPaid) {
  GoHome();
  auto first = server->TheWorld().With<&ActuatorMaster::CharacterType>(i64(CharacterTypes::Physical));
  // The price is looked up rather than written down: from the physical actuator to its requirement
  // group, and from there to the item that has to be paid.
  auto item = server->TheWorld()
                  .With<&ActuatorRequirementMaster::ActuatorRequirementGroupMasterId>(
                      i64(first->ActuatorRequirementGroupMasterId))
                  ->ItemMasterId;
  Ask(PostApiDebugGiveItem, i64(item), opt<i32>(6));
  MoveTo(Navigator(), SchoolLevelArgs{}).Forget();
  Await("enhancementButton");
  engine.Pass(1.5);
  Picture("school_level");
  EXPECT_NE(TextOf("afterText#2"), TextOf("afterText#3")) << "attack isn't defence";
  // Read before the button is pressed, because this is the promise that the level on the server is
  // compared with below.
  auto foretold = TextOf("afterText");
  Tap("enhancementButton");
  engine.Pass(0.4);
  Picture("school_level_rising");
  Await("SchoolLevelEnhanceWindow/CancelButton");
  engine.Pass(1);
  Picture("school_level_risen");
  // A single press has to spend the items on as many levels as they pay for, so the new level must
  // lie above 2 and be the very one foretold.
  auto level = Own().With<&Actuator::ActuatorMasterId>(first->Id)->Level;
  EXPECT_GT(level, 2);
  EXPECT_EQ(std::to_string(level), foretold);
  Tap("SchoolLevelEnhanceWindow/CancelButton");
  engine.Pass(2);
  Tap("enhancementButton");  // with nothing left to pay
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("SchoolLevelEnhanceWindow"));
  Tap("category#1");
  engine.Pass(1);
  Tap("actuator#4");
  engine.Pass(1);
  Picture("school_level_attributes");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SchoolWalk, StudentsTakeAJobAndComeBackWithThanks) {
  GoHome();
  auto& masters = server->TheWorld();
  list<i64> jobs;
  // Only jobs of a rank below 3 are put on offer.
  for (auto& job : masters.All<VolunteerMaster>()) {
    if (job->Rank < 3) jobs.push_back(job->Id);
  }
  Ask(PostApiDebugSetVolunteers, jobs);
  Open(Navigator(), VolunteerWindowArgs{}).Forget();
  Await("volunteer");
  engine.Pass(1.5);
  Picture("volunteers");
  // Counts the server's jobs that fulfil a condition. It looks at the rows anew on each call, so
  // the same condition can be asked before and after a step.
  auto count = [&](auto is) { return std::ranges::count_if(Own().All<Volunteer>(), is); };
  // A job that was finished keeps out of this count even if its StartedAt is still set, because
  // CompletedCount must be 0 as well.
  auto underWay = [](auto& job) { return job->StartedAt && job->CompletedCount == 0; };

  Tap("volunteer#0");
  Await("candidate");
  engine.Pass(1);
  Tap("candidate#0");
  engine.Pass(0.5);
  Picture("volunteer_students");
  Tap("VolunteerCharacterSelectWindow/CustomFirstButton");
  engine.Pass(0.5);
  Tap("VolunteerCharacterSelectWindow/OkButton");
  Await("volunteer");
  engine.Pass(1);
  EXPECT_EQ(count(underWay), 1);
  Picture("volunteer_begun");

  Tap("VolunteerWindow/CustomFirstButton");
  Await("VolunteerBulkActivityWindow/OkButton");
  engine.Pass(1);
  Picture("volunteer_all");
  Tap("VolunteerBulkActivityWindow/OkButton");
  engine.Pass(3);
  // Kept for later: after the hours have passed, just as many jobs must have been completed.
  auto begun = count(underWay);
  EXPECT_GT(begun, 1);

  // Three hours go by on the server only. The request for money makes the client hear of it, and
  // the window is closed and opened again to show the jobs as done.
  server->Set().secondsAhead += 3 * 3600;
  Ask(PostApiDebugGiveMoney, 1);
  Tap("VolunteerWindow/CancelButton");
  engine.Pass(1);
  Open(Navigator(), VolunteerWindowArgs{}).Forget();
  Await("volunteer");
  engine.Pass(2);
  Picture("volunteers_done");
  Tap("VolunteerWindow/OkButton");
  Await("RewardModalWindow/OkButton");
  engine.Pass(1);
  Picture("volunteer_thanks");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  EXPECT_EQ(count([](auto& job) { return job->CompletedCount > 0; }), begun);
  // Taken after the thanks have been accepted, so that gems among the rewards can't blur the price
  // of 100 for new jobs.
  auto gems = Own().Only<Currency>()->FreeGem;
  Tap("updateVolunteerButton");
  Await("CurrencyConsumptionWindow/OkButton");
  engine.Pass(1);
  Picture("volunteers_anew");
  Tap("CurrencyConsumptionWindow/OkButton");
  engine.Pass(2);
  Picture("volunteers_renewed");
  EXPECT_EQ(Own().Only<Currency>()->FreeGem, gems - 100);
  EXPECT_EQ(count(underWay), 0);

  auto left = TextOf("activityCountText");
  // The window stays open over the change of day: the count has to rise by itself once an answer
  // has told the new date.
  server->Set().secondsAhead += 24 * 3600;
  Ask(PostApiDebugGiveMoney, 1);
  engine.Pass(3);
  EXPECT_GT(TextOf("activityCountText"), left) << "a new day";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The server refuses to begin a job twice, and that is no failure.
TEST_F(SchoolWalk, AJobWhoseAnswerIsLostHasBegun) {
  GoHome();
  // With job 1 alone on offer, the first row of the client's table further down can be no other.
  Ask(PostApiDebugSetVolunteers, list<i64>{1});
  Open(Navigator(), VolunteerWindowArgs{}).Forget();
  Tap("volunteer#0");
  Tap("VolunteerCharacterSelectWindow/CustomFirstButton");
  // The server does what it is asked, but its answer gets lost. With callsUntilDrop at 0 this hits
  // the very next call, so both are set right before the tap that begins the job.
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Tap("VolunteerCharacterSelectWindow/OkButton");
  // Asks again, which the server refuses because the job is already under way.
  Tap("emergency/OkButton");
  engine.Pass(6);
  Picture("volunteer_begun_before");
  // Looks at the client's rows on purpose: the server knew before, but the client has to find out
  // in spite of the lost answer and the refusal.
  EXPECT_TRUE(Get<IMemoryDB>().Volunteers.First()->StartedAt);
  Tap("system/CancelButton");  // it may have been done before, and so it has
}

TEST_F(SchoolWalk, TheBossOfTheDayComesBackStronger) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
  Ask(PostApiDebugGiveEnhanceCharacters);
  auto& own = Own();
  auto party = own.With<&Party::Type>(i64(PartyTypes::Tactic));
  auto students = own.All<Character>();
  // Strongest first, so that the places of the party are filled from the top of the list. There
  // must be at least as many students as places, since next isn't checked against the end.
  std::ranges::sort(students, std::greater(), [](auto& student) { return student->CombatPower; });
  std::size_t next = 0;
  for (auto& place : own.AllWith<&PartyCharacter::PartyId>(party->Id)) {
    own.Edit(place, [&](PartyCharacter& p) { p.CharacterId = students[next++]->Id; });
  }
  // Used for the first visit and for the return after the battle, both of which end at the same
  // button.
  auto arrive = [&] {
    Await("preparationButton", 40);
    engine.Pass(1);
  };
  MoveTo(Navigator(), SchoolTacticalExerciseArgs{}).Forget();
  Await("advance", 30);  // its story comes first
  // Marks the story as read on the server instead of tapping through it. MoveBack then leaves the
  // story for the page of the exercise.
  Ask(PostApiEpisodesReadPost.First, i64(4102));
  Navigator().MoveBack().Forget();
  arrive();
  Picture("tactic");
  Tap("SchoolTacticalExercise/rightArrow");
  engine.Pass(1);
  Tap("SchoolTacticalExercise/leftArrow");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("SchoolTacticalExercise/leftArrow")) << "this is the first reward";

  Tap("preparationButton");
  Await("sortieButton");
  engine.Pass(1);
  Picture("tactic_preparation");
  Tap("sortieButton");
  engine.Pass(10);  // until all that a battle shows has been made, its end as well
  Await("HomeButton", 400);
  engine.Pass(3);
  while (IsSeen("LevelUpWindow/button")) Tap("LevelUpWindow/button");
  Picture("tactic_result");
  // Either button will do, as both must lead back to the page of the exercise.
  Tap(IsSeen("NextButton") ? "NextButton" : "ReplayButton");
  arrive();
  Picture("tactic_stronger");
  engine.Pass(2.5);
  Picture("tactic_ranked");
  engine.Pass(4);
  Picture("tactic_after");
  // The first boss has order 1, so anything higher means that a stronger one is waiting.
  EXPECT_GT(own.Only<Tactic>()->TryCycleQuestOrder, 1);
  EXPECT_GT(int(own.Only<TacticCycleQuest>()->TacticDrawFlag), 1) << "the server knows what has been told";

  Tap("rankingRewardButton");
  Await("titledReward");
  engine.Pass(1);
  Picture("tactic_ranking_rewards");
  Tap("TitledRewardWindow/CancelButton");
  engine.Pass(1);

  server->Set().secondsAhead += 24 * 3600;
  Ask(PostApiDebugGiveMoney, 1);
  // The reward of the day before is found by coming back from another page, not by a fresh start
  // of the exercise.
  MoveTo(Navigator(), RankingArgs{.Type = RankingTypes::Tactic}).Forget();
  Await("playerCard");
  engine.Pass(1);
  Navigator().MoveBack().Forget();
  Await("ResultRewardWindow/button", 30);
  engine.Pass(1.5);
  Picture("tactic_ranking_paid");
  Tap("ResultRewardWindow/button");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SchoolWalk, ALostExercisePaysForItsDamageAndLeadsBackToTheNewRecord) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
  Ask(PostApiEpisodesReadPost.First, i64(4102));
  auto& own = Own();
  auto before = server->TheWorld().With<&LocationNodeMaster::QuestMasterId>(6002);
  // The hardest exercise, met by a party that nobody has strengthened, is there to be lost. The
  // quest of the node found above is put behind the player as well.
  own.Edit(own.Only<Tactic>(), [](Tactic& tactic) { tactic.TryCycleQuestOrder = int(ExerciseDifficulties::Expert); });
  Ask(PostApiDebugModifyLocation, opt<i64>(i64(before->LocationMasterId)), opt<i32>(before->Sequence));
  MoveTo(Navigator(), SchoolTacticalExerciseArgs{}).Forget();
  Await("preparationButton", 40);
  engine.Pass(1);
  Tap("preparationButton");
  Await("record");
  engine.Pass(1);
  EXPECT_EQ(TextOf("record"), "--");
  Tap("sortieButton");
  Await("ReplayButton", 400);
  engine.Pass(3);
  while (IsSeen("LevelUpWindow/button")) Tap("LevelUpWindow/button");
  engine.Pass(2);
  EXPECT_TRUE(IsSeen("rewards"));
  Picture("tactic_lost");
  Tap("ReplayButton");
  Await("record");
  engine.Pass(1);
  // The record must be the damage the server has written down for the lost battle, in the same
  // notation as the page uses.
  EXPECT_EQ(TextOf("record"), ToUiString(own.Only<TacticStageResult>()->Damage, true));
  Picture("tactic_again");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Nobody has pressed anything, so nobody is led to the title either.
TEST_F(SchoolWalk, ThePlaceOfYesterdayIsPaidAndToldAlsoWithoutAnAnswer) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
  Ask(PostApiEpisodesReadPost.First, i64(4102));
  auto& own = Own();
  // A result put straight into the server's rows stands in for a battle, so that there is a place
  // to be paid for.
  own.Add(TacticStageResult{.TacticMasterId = 1, .QuestMasterId = 6001, .Damage = 1'000'000});
  // Loses one answer only: the counter is touched just for matching addresses, where 1 > 0 holds
  // the first time and 0 > 0 fails the second.
  line.Loses = [losses = 1](auto& url) mutable { return url.contains("ranking/getReward") && losses-- > 0; };
  MoveTo(Navigator(), SchoolTacticalExerciseArgs{}).Forget();
  Await("ResultRewardWindow/button");
  engine.Pass(1.5);
  Picture("tactic_paid_without_answer");
  Tap("ResultRewardWindow/button");
  EXPECT_TRUE(IsSeen("preparationButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(SchoolWalk, AnExerciseWithoutItsStoryTellsTheRest) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
  Own().Add(TacticStageResult{.TacticMasterId = 1, .QuestMasterId = 6001, .Damage = 1'000'000});
  constexpr i64 Nowhere = 99'999;  // a scene of which the server has no script
  auto& db = Get<IMemoryDB>();
  // A copy is changed and handed to the client below, so its exercise now points to a story that
  // can't be told. The reward and the page must come all the same.
  auto exercise = *db.TacticsMaster.First();
  exercise.IntroductionEpisodeMasterId = Nowhere;
  SceneMaster scene{.Id = Nowhere, .EpisodeMasterId = Nowhere};
  server->Define(scene);
  db.Update({EpisodeMaster{.Id = Nowhere}, scene, exercise});
  MoveTo(Navigator(), SchoolTacticalExerciseArgs{}).Forget();
  Await("ResultRewardWindow/button");
  engine.Pass(1.5);
  Tap("ResultRewardWindow/button");
  EXPECT_TRUE(IsSeen("preparationButton"));
}

TEST_F(SchoolWalk, StampsFallAtEveryOpeningOfTheJobs) {
  GoHome();
  // The second round is the one that matters: a window that is opened again must play its stamps
  // again, not show them as already fallen.
  for (int opening = 0; opening < 2; ++opening) {
    Open(Navigator(), VolunteerWindowArgs{}).Forget();
    Await("volunteer");
    engine.Pass(1);
    EXPECT_EQ(Hand::Find("volunteer").Get("job")["Stamp"].AsText(), "Play");
    MoveToHome(Navigator()).Forget();  // which closes the window
    engine.Pass(2);
    Arrive();
  }
}

/// Whoever is quick would otherwise go past it.
TEST_F(SchoolWalk, NobodyPressesAnythingBeforeTheStoryOfAFeature) {
  GoHome();
  // Taps the button in each frame in which it is seen, for at most 1200 frames of 1/60 s, thus 20
  // seconds. It fails as soon as the page behind the button opens, and succeeds when the story is
  // there first. The result of a tap is dropped, since being refused is just what is hoped for.
  auto beginsWithStory = [this](std::string_view button, std::string_view elsewhere) {
    for (int frame = 0; frame < 1200 && !IsSeen("advance"); ++frame) {
      if (IsSeen(button)) (void)Hand::Tap(button);
      engine.Step(1.0 / 60);
      if (IsSeen(elsewhere)) return false;
    }
    return IsSeen("advance");
  };
  MoveTo(Navigator(), SimulateArgs{}).Forget();
  EXPECT_TRUE(beginsWithStory("gate", "SimulateStageSelection"));
  // Back home first, so that the second feature is entered as freshly as the first.
  MoveToHome(Navigator()).Forget();
  Arrive();
  MoveTo(Navigator(), SchoolTacticalExerciseArgs{}).Forget();
  EXPECT_TRUE(beginsWithStory("preparationButton", "QuestPreparation"));
}
