/*
 * Fetches rehearsed battles from a debug endpoint, plays them in the battle scene and watches how
 * they begin, run, end or are left. A battle is a result with a list of events; tests shorten,
 * change or damage that list before Play, or set the line and the preferences, so that the moment
 * they need surely comes. Play only starts the move, so time has to be passed afterwards:
 * skipButton tells that the battle is on stage, HomeButton that its result is. Many tests end by
 * asking for an empty list of errors, as a battle can reach its end and still have complained on
 * the way.
 */
#include "api/records/battle.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/codec.h"
#include "api/records/maze.h"
#include "api/records/notification.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "app/camera_manager.h"
#include "assets/asset_bundles.h"
#include "base/loop.h"
#include "base/random.h"
#include "battle/stage/stage.h"
#include "engine/asset_files.h"
#include "engine/picture.h"
#include "engine/preferences.h"
#include "game_ui/home/home.h"
#include "game_ui/services/battles.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

namespace {

struct BattleWalk : Walk {
  static constexpr i64 FirstQuest = 1003;

  /// A battle that counts for nothing.
  one<RealBattleResult> Rehearse(i64 quest) {
    return *Await(Get<IApiClient>()(PostApiDebugRetryBattle,
                                    {.UPartyId = Get<IMemoryDB>().Parties.First()->Id, .MQuestId = quest}));
  }
  /// Damages a list as a bad connection, a bad disk or a newer server would.
  static void Spoil(list<IBattleEngineEvent>& events) {
    auto any = [&]() -> IBattleEngineEvent& { return events[Random::Index(events.size())]; };
    // One damage for every eight events: a list of 60 gets 7, and a list shorter than 8 gets none,
    // so any is not called on an empty list.
    for (std::size_t i = 0; i < events.size() / 8; ++i) {
      switch (Random::Index(5)) {
        case 0: std::swap(any(), any()); break;
        case 1: any() = nullptr; break;
        // One event is written over another, so the list holds a duplicate and has lost something
        // at once.
        case 2: any() = any(); break;
        case 3:
          // The new event keeps its type but has only default content. One that is already null
          // stays as it is.
          if (auto& event = any()) event = records::Any::Make(event.RecordType());
          break;                              // without content
        case 4: any() = StatusView(); break;  // of a kind that nobody knows
      }
    }
    // One time in three the end of the list is cut off too, at a random place and possibly down to
    // nothing.
    if (Random::Index(3) == 0) events.resize(Random::Index(events.size()));
  }
  /// The same answer with some wrong bits: other ids, numbers and texts.
  static one<RealBattleResult> Flip(one<RealBattleResult> fought) {
    auto bytes = WriteMessagePack(fought);
    // Damage adds up: each try flips one bit in the last bytes that could still be read. A try
    // that no longer decodes, or that leaves no events, is thrown away, so the result is always
    // readable and, if it had events to begin with, still has some.
    for (int i = 0; i < 100; ++i) {
      auto damaged = bytes;
      // The shift by 0 to 7 picks a single bit of the chosen byte.
      damaged[Random::Index(damaged.size())] ^= static_cast<char>(1 << Random::Index(8));
      auto read = ReadMessagePack<one<RealBattleResult>>(damaged);
      if (!read || !*read || (*read)->Events.empty()) continue;
      bytes = std::move(damaged);
      fought = *read;
    }
    return fought;
  }
  void Play(i64 quest, one<RealBattleResult> fought, BattleTypes type = BattleTypes::Default) {
    auto battle = std::make_shared<BattleArguments>();
    battle->BattleType = type;
    battle->QuestMaster = Get<IMemoryDB>().QuestsMaster[quest];
    battle->Result = std::move(fought);
    // Returns before the scene stands; the caller has to wait for what it wants to see.
    Get<IBattles>().MoveToBattle(std::move(battle)).Forget();
  }
};

}  // namespace

TEST_F(BattleWalk, ABattlePlaysFromItsStartToItsResultAndLeadsHome) {
  GoHome();
  Play(FirstQuest, Rehearse(FirstQuest));
  Await("skipButton", 30);
  EXPECT_FALSE(Get<IGameNotificationsMessageBroker>().Enabled()) << "news would give away how it ends";
  Picture("battle");
  double filled = 0;
  // Up to 300 seconds for the whole fight. The gauge is not there in every frame, so it is read
  // only when found, and its highest value is kept.
  for (int i = 0; i < 3000 && !IsSeen("HomeButton"); ++i) {
    engine.Pass(0.1);
    if (auto gauge = Hand::Find("extraGauge0")) filled = std::max(filled, gauge.Get("part").AsNumber());
  }
  EXPECT_GT(filled, 0) << "whoever fights gathers strength for a special skill";
  EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
  Picture("battle_result");
  Tap("HomeButton");
  Arrive();
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, TheFirstBattleExplainsItselfAndLeadsOn) {
  constexpr i64 Tutorial = 1000;
  GoHome();
  auto& db = Get<IMemoryDB>();
  // No result is handed over here, only a quest and a party, unlike in Play.
  Get<IBattles>().MoveToBattle({.QuestMaster = db.QuestsMaster[Tutorial], .PartyId = db.Parties.First()->Id}).Forget();
  int explained = 0;
  // The battle is moved on by tapping each explanation away; the second is kept as a picture, and
  // at least three are expected.
  for (int i = 0; i < 400 && !IsSeen("NextButton"); ++i) {
    engine.Pass(0.5);
    if (!IsSeen("guideText")) continue;
    if (++explained == 2) Picture("battle_explained");
    Tap("guideText");
  }
  while (IsSeen("guideText")) Tap("guideText");
  EXPECT_GE(explained, 3);
  EXPECT_FALSE(IsSeen("HomeButton"));
  Tap("NextButton");
  Arrive();
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// He is twice as high as the others, who act beside him.
TEST_F(BattleWalk, AGiantKeepsHisFaceBelowHisBar) {
  constexpr i64 WithAGiant = 1000;
  constexpr double BarEnds = 110, Moment = 0.5;
  GoHome();
  Play(WithAGiant, Rehearse(WithAGiant));
  Await("skipButton", 30);
  // A point 32 units above one place on the field, where the face is taken to be.
  auto eyes = Stage::FieldPositions()[7] + Vec3{0, 32, 0};
  auto canvas = engine.Canvas().Size();
  double covered = 0;
  for (double passed = 0; passed < 25; passed += 0.1) {
    engine.Pass(0.1);
    auto seen = Get<ICameraManager>().Brain().Pose().ToCanvas(eyes, canvas);
    // Canvas heights count upwards, so the bar covers the topmost 110 units. A point beside the
    // canvas, or one with no place on it, does not count as covered.
    bool isCovered = seen && seen->X > 0 && seen->X < canvas.X && seen->Y > canvas.Y - BarEnds && seen->Y < canvas.Y;
    // Only unbroken time counts, and one free moment sets it back to 0. Four samples in a row give
    // 0.4 and pass; the fifth gives 0.5 and fails.
    covered = isCovered ? covered + 0.1 : 0;
    ASSERT_LT(covered, Moment) << "after " << passed << " s";
  }
}

TEST_F(BattleWalk, WhomAGiantStrikesIsSeenFromNearby) {
  constexpr i64 WithAGiant = 1000;
  constexpr double Tall = 18, TallEnough = 350;
  GoHome();
  RealBattleResult fought;
  auto& events = fought.Events;
  auto isTurn = [](auto& event) { return event.template As<TurnStartedEvent>(); };
  // A strike of an enemy at exactly three targets, the first of them a student of the player.
  auto isGreat = [](auto& event) {
    auto* skill = event.template As<PawnsAreTargetedEvent>();
    return skill && skill->TargetedBy->Team == Teams::Enemy && skill->Targets.size() == 3 &&
           skill->Targets.front()->Pawn->Team == Teams::Player;
  };
  // Whether the giant strikes like this depends on the fight, so up to 20 are rehearsed. The list
  // is empty at first, which makes the loop run at least once.
  for (int fights = 0; fights < 20 && std::ranges::none_of(events, isGreat); ++fights) fought = *Rehearse(WithAGiant);
  ASSERT_TRUE(std::ranges::any_of(events, isGreat)) << "the giant never strikes";
  // Copied before the list is cut, since the cut destroys the original.
  auto attack = *std::ranges::find_if(events, isGreat);
  // What comes before the first turn sets the battle up and must stay; after it only the one
  // strike follows.
  events = {events.begin(), std::ranges::find_if(events, isTurn)};
  events.push_back(attack);
  Play(WithAGiant, fought);
  Await("skipButton", 30);

  /// How tall the smallest of them is while all are in the picture.
  auto smallest = [&] {
    auto canvas = engine.Canvas().Size();
    double least = canvas.Y;
    for (auto& target : attack.As<PawnsAreTargetedEvent>()->Targets) {
      auto place = Stage::FieldPositions()[3 * (static_cast<int>(target->Pawn->Location->Line) - 1) +
                                           target->Pawn->Location->Position - 1];
      auto& view = Get<ICameraManager>().Brain().Pose();
      auto feet = view.ToCanvas(place, canvas), head = view.ToCanvas(place + Vec3{0, Tall, 0}, canvas);
      bool isWhole = feet && head && feet->X > 0 && feet->X < canvas.X && feet->Y > 0 && head->Y < canvas.Y;
      // A single target that is cut off makes the whole frame worth 0, so a close view of only
      // some of them does not count.
      least = isWhole ? std::min(least, head->Y - feet->Y) : 0;
      if (!isWhole) break;
    }
    return least;
  };
  double tallest = 0;
  for (int i = 0; i < 200 && !IsSeen("HomeButton"); ++i) {
    engine.Pass(0.05);
    // The best frame counts: it is enough that the camera comes near once while all of them are in
    // view.
    tallest = std::max(tallest, smallest());
  }
  EXPECT_GT(tallest, TallEnough);
}

/// The advice after a defeat leads to where students grow, and from there to the next battle.
TEST_F(BattleWalk, WhoeverHasLostFollowsAnAdviceAndTriesAgain) {
  constexpr i64 TooHard = 1035;
  GoHome();
  auto& player = *server->NewestPlayer();
  player.Edit(player.Only<Maze>(), [](Maze& maze) {  // where rewards wait, the advice leads first
    maze.MaxClearedLevelMasterId = 1;
    maze.CanReceiveDailyRewards = true;
  });
  auto lost = Rehearse(TooHard);
  // Advice is given after a defeat, so a victory here would make the rest meaningless.
  ASSERT_FALSE(lost->BattleResult->IsWin);
  // The second round starts from the page to which the first advice has led, with the same lost
  // battle.
  for (auto* attempt : {"first", "second"}) {
    SCOPED_TRACE(attempt);
    Play(TooHard, lost);
    Tap("skipButton");
    Await("tips/tip", 60);
    engine.Pass(2);
    CloseWhatIsTold();  // what the maze has paid, where the advice led first
    // The line is slowed just before the tap, so that the loading screen is still up a second
    // later. It is set back before the arrival is checked.
    line.Delay = 2;
    Tap("tips/tip");
    engine.Pass(1);
    EXPECT_TRUE(IsSeen("loading"));
    line.Delay = 0;
    engine.Pass(4);
    EXPECT_FALSE(IsSeen("ReportButton"));
    EXPECT_FALSE(IsSeen("skipButton"));
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, DevelopersOpenTheSceneWithoutABattleAndSwitchItsParts) {
  constexpr int F2 = 0x01000031, S = 'S';
  GoHome();
  // The arguments are empty, without quest or result, so the scene has to manage with nothing
  // given.
  Navigator().MoveToScene("Battle", std::make_shared<BattleArguments>(), IGameNavigator::DoNotReturnTo).Forget();
  Await("turnText", 40);
  Hand::Key(F2);
  Tap("triggerDamage");
  Tap("togglePause");
  Picture("battle_switches");
  // The pause is lifted again before the switches are hidden, so that the battle can run to its
  // end.
  Tap("togglePause");
  Hand::Key(F2);
  EXPECT_FALSE(IsSeen("togglePause"));
  Hand::Key(S);
  Await("HomeButton", 60);
  Tap("HomeButton");
  Arrive();
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, ABattleCanBeLeftAtAnyMoment) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // From shortly after the start to far into the fight. The same rehearsed battle serves for each
  // of them.
  for (double seconds : {0.6, 2., 7., 9., 33.}) {
    Play(FirstQuest, fought);
    engine.Pass(seconds);
    MoveToHome(Navigator()).Forget();
    Arrive();
    engine.Pass(12);  // nothing of the battle goes on
    // The time scale belongs to the main loop, not to the scene, so a battle that left it changed
    // would slow or speed up everything after it.
    EXPECT_EQ(Loop::Main().TimeScale, 1);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, ABattleThatIsLeftLetsGoOfTheTime) {
  // These are values of the time scale, not seconds: the loop below waits until the main loop runs
  // at exactly this rate.
  constexpr double ExtraSkill = 1.5, LastBlow = 0.1;
  GoHome();
  Preferences::Set("Ondrava_BattleSpeed", "3");
  auto fought = *Rehearse(FirstQuest);
  for (auto& event : fought.Events) {
    auto* targeted = event.As<PawnsAreTargetedEvent>();
    if (!targeted || targeted->TargetedBy->Team != Teams::Player) continue;
    auto extra = *targeted;
    // Set on every skill of the player's side, so that the slow or fast moment of an extra skill
    // does not depend on how the fight went.
    extra.ShowExtraSkillVfx = true;
    event = extra;
  }
  for (double held : {ExtraSkill, LastBlow}) {
    Play(FirstQuest, fought);
    // Single frames are stepped, because a longer pass could jump over a short moment. The scale
    // must still be held when the player leaves.
    for (int i = 0; i < 20000 && Loop::Main().TimeScale != held; ++i) engine.Step(1.0 / 60);
    ASSERT_EQ(Loop::Main().TimeScale, held);
    MoveToHome(Navigator()).Forget();
    Arrive();
    // Ten seconds are watched, since something left over from the battle could change the scale
    // later.
    for (int i = 0; i < 100; ++i) {
      engine.Pass(0.1);
      ASSERT_EQ(Loop::Main().TimeScale, 1);
    }
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, WhoFallsOrFreezesInHerOwnSkillKeepsNobodyWaiting) {
  GoHome();
  auto fought = *Rehearse(FirstQuest);
  auto& events = fought.Events;
  auto isTurn = [](auto& event) { return event.template As<TurnStartedEvent>(); };
  auto isOwnAttack = [](auto& event) {
    auto* skill = event.template As<PawnsAreTargetedEvent>();
    return skill && skill->TargetedBy->Team == Teams::Player && skill->Targets.front()->Pawn->Team == Teams::Enemy;
  };
  auto attack = std::ranges::find_if(events, isOwnAttack);
  // Copied out first: the next statement replaces the list, and attack would then point into what
  // is gone.
  auto skill = *attack->As<PawnsAreTargetedEvent>();
  events = {events.begin(), std::ranges::find_if(events, isTurn)};
  events.push_back(skill);

  // Plays the set-up, the one skill and, unless it is null, the given answer, and measures the
  // time of the main loop from the battle's start on stage to its result.
  auto secondsUntilTheEnd = [&](IBattleEngineEvent answer) {
    auto battle = fought;
    if (answer) battle.Events.push_back(answer);
    Play(FirstQuest, battle);
    Await("skipButton", 30);
    double begin = Loop::Main().Time();
    Await("HomeButton", 40);
    double seconds = Loop::Main().Time() - begin;
    Tap("HomeButton");
    Arrive();
    return seconds;
  };
  AuraView ice{.Id = AuraId{1}, .Type = AuraTypes::Debuff, .SkillEffectType = SkillEffectTypes::Freeze};
  // The same fight without an answer is the measure; death or ice may add less than one second to
  // it.
  double usual = secondsUntilTheEnd(nullptr);
  // The answer has the tick of the skill itself and strikes the one who is using it.
  EXPECT_LT(secondsUntilTheEnd(PawnDiedEvent{.Tick = skill.Tick, .Pawn = skill.TargetedBy}), usual + 1);
  EXPECT_LT(secondsUntilTheEnd(PawnAuraAddedEvent{.Tick = skill.Tick, .Pawn = skill.TargetedBy, .Aura = ice}),
            usual + 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, OnASlowLineABattleComesLateButWhole) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // Slowed only now, after the rehearsal, so that the battle's own data is already here and just
  // its assets come late.
  line.BytesPerSecond = 80'000;
  line.Loses = [](auto& url) { return url.contains("/SBCV/"); };  // no face comes, either
  Play(FirstQuest, fought);
  Await("skipButton", 200);
  EXPECT_TRUE(IsSeen("status4")) << "each student has her card";
  // A rate of 0 takes the limit off. Together with the empty Loses the line is whole again, and
  // what was lost can be fetched.
  line.BytesPerSecond = 0;
  line.Loses = {};
  Tap("skipButton");
  Await("HomeButton", 30);
  Await("cockpitResultLayer", 5);  // who has won stands there as soon as she has been asked for again
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, NobodyWaitsLongForMusic) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // The music is held back and never released, so the battle has to begin without it.
  line.Holds = [](auto& url) { return url.contains("/ASBM/"); };
  Play(FirstQuest, fought);
  Await("skipButton", 30);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, AStudentWhoWasLostOnTheWayFightsAllTheSame) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // The counter lives in the mutable lambda and, because of the order around &&, rises only for
  // this one file: its first four requests are lost, the fifth comes through.
  line.Loses = [lost = 0](auto& url) mutable { return url.contains("/SBM/100101_B.json") && ++lost <= 4; };
  Play(FirstQuest, fought);
  Await("skipButton", 60);
  EXPECT_TRUE(IsSeen("status4"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, AStudentWhoseFileIsDamagedKeepsNobodyWaiting) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // The closure is taken by value through this auto, so its copy lives in the coroutine's frame
  // together with key, and the captured reference stays usable after the first suspension.
  AssetFiles::SetSource([&assets = Get<IAddressablesAssetProvider>()](this auto, std::string key) -> Task<std::string> {
    // An opening brace alone is no complete JSON, so the file arrives but cannot be read. Other
    // keys go to the usual provider.
    if (key == "SBM/100101_B") co_return "{";
    co_return *co_await assets.Load(key);
  });
  Play(FirstQuest, fought);
  Await("skipButton", 10);
}

TEST_F(BattleWalk, NobodyHasToWaitForABattleThatIsLongOnItsWay) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  line.BytesPerSecond = 10'000;
  Play(FirstQuest, fought);
  Tap("skipWaitButton");
  Picture("battle_on_its_way");
  Await("HomeButton", 20);
  Picture("battle_left_out");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, ABattleThatCannotBeSkippedOffersNoSkipWhileItLoads) {
  GoHome();
  auto fought = *Rehearse(FirstQuest);
  for (auto& event : fought.Events) {
    auto* update = event.As<MasterDataUpdatedEvent>();
    if (!update) continue;
    auto data = *update->MasterData;
    // With its features emptied, the battle no longer allows a skip. Each such event is changed,
    // so that a later one does not bring them back.
    data.Features = {};
    event = MasterDataUpdatedEvent{.Tick = update->Tick, .MasterData = data};
  }
  line.BytesPerSecond = 10'000;
  Play(FirstQuest, fought);
  engine.Pass(12);
  // The battle must still be loading, or the missing button would prove nothing.
  EXPECT_TRUE(IsSeen("loading"));
  EXPECT_FALSE(IsSeen("skipWaitButton"));
}

TEST_F(BattleWalk, AchievementsWaitForTheEndOfTheBattle) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  // Published before the battle starts, so the notice is already waiting when the scene closes the
  // way for news.
  Get<IGameNotificationsMessageBroker>().Publish({6, MissionUpdate{.MissionMasterId = 1, .MissionStageMasterId = 1}});
  Play(FirstQuest, fought);
  Await("skipButton", 30);
  for (int i = 0; i < 60; ++i) {
    engine.Pass(0.1);
    ASSERT_FALSE(IsSeen("notices/top"));
  }
  Tap("skipButton");
  Await("HomeButton", 40);
  Await("notices/top", 5);
}

TEST_F(BattleWalk, WhatWasLostAheadOfABattleIsAskedForAgain) {
  GoHome();
  auto isLost = [](auto& url) { return url.contains("/SBM/") || url.contains("/IRS/"); };
  line.Loses = isLost;
  auto& quest = *Get<IMemoryDB>().QuestsMaster[FirstQuest];
  Get<IBattles>().LoadAhead(quest, Get<IMemoryDB>().Parties.First()->Id);
  engine.Pass(10);
  // Shows that the file was really lost; without this the last check could pass for a wrong
  // reason.
  EXPECT_GT(Get<IAddressablesAssetProvider>().MissingBytes({"SBM/100101_B"}), 0);
  line.Loses = {};
  // LoadAhead is not called a second time, so the repeated request has to come from the loading
  // itself.
  engine.Pass(30);
  EXPECT_EQ(Get<IAddressablesAssetProvider>().MissingBytes({"SBM/100101_B"}), 0);
}

TEST_F(BattleWalk, MemoriesEnterWithTheirPicturesOrNotAtAll) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  for (bool areLost : {false, true}) {
    Pictures::Clear();
    line.Loses = [areLost](auto& url) { return areLost && url.contains("/IRS/"); };
    // Only the second round empties the bundle cache, as otherwise the pictures could come from
    // there and the lost requests would not matter.
    if (areLost) ClearBundleCache();
    Play(FirstQuest, fought);
    int seen = 0;
    for (int i = 0; i < 150; ++i) {
      engine.Pass(0.1);
      // The first sighting is let pass; from the second on, the picture must have pixels, since an
      // empty frame is what must not be shown.
      if (IsSeen("memory#3") && ++seen > 1) ASSERT_GT(::Picture(Hand::Find("memory#3")).PixelSize().X, 0);
    }
    EXPECT_EQ(seen > 0, !areLost);
    MoveToHome(Navigator()).Forget();
    Arrive();
  }
}

TEST_F(BattleWalk, AfterASkipEverybodyStandsAsTheBattleHasEnded) {
  GoHome();
  Preferences::Set("Ondrava_BattleCamera", "1");
  auto fought = Rehearse(FirstQuest);
  ASSERT_TRUE(fought->BattleResult->IsWin);
  Play(FirstQuest, fought);
  Await("skipButton", 30);
  engine.Pass(1);
  // The enemy's bar is there before the skip, so the text looked for below is a change and not a
  // missing element.
  ASSERT_TRUE(IsSeen("hpEnemy1"));
  Tap("skipButton");
  auto isBeaten = [&](const char* enemy) { return IsSeen(enemy) && TextOf(enemy) == "リタイア"; };
  bool areBeaten = false;
  // Both enemies must show it in the same frame, before the result page comes up, within about 13
  // seconds.
  for (int i = 0; i < 400 && !areBeaten && !IsSeen("HomeButton"); ++i) {
    engine.Step(1.0 / 30);
    areBeaten = isBeaten("hpEnemy0") && isBeaten("hpEnemy1");
  }
  EXPECT_TRUE(areBeaten);
  Picture("battle_skipped");
}

TEST_F(BattleWalk, TheDamageIsToldAlsoWhenNobodyKnowsItsPlace) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  line.Loses = [](auto& url) { return url.contains("ranking/getData"); };
  Play(FirstQuest, fought, BattleTypes::ScoreAttack);
  Tap("skipButton");
  Await("HomeButton", 40);
  EXPECT_TRUE(IsSeen("damage"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(BattleWalk, SpoiledBattlesStillComeToAnEnd) {
  GoHome();
  auto fought = Rehearse(FirstQuest);
  for (unsigned seed = 1; seed <= 16; ++seed) {
    SCOPED_TRACE(seed);
    // Comes before Flip and Spoil, which draw on chance, so that a seed named in a failure brings
    // the same damage again.
    FixChance(seed);
    auto shortened = *fought;
    shortened.Events.resize(std::min<std::size_t>(shortened.Events.size(), 60));
    // Seed 1 only has its events spoiled, seed 2 is flipped and spoiled, seed 4 is only flipped;
    // so bits and events are damaged both alone and together.
    auto spoiled = seed % 2 ? shortened : *Flip(shortened);
    if (seed % 4) Spoil(spoiled.Events);
    Play(FirstQuest, spoiled);
    for (int i = 0; i < 200 && !IsSeen("HomeButton"); ++i) engine.Pass(0.5);
    Tap("HomeButton");
    Arrive();
    // A battle that got stuck leaves the next seed without a proper start, so the first failure
    // ends the run.
    if (HasFailure()) break;
  }
}
