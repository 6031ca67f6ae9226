/*
 * Leads a player along the story map and checks that the screen and the server agree on how far
 * they have come. SetProgress puts the player at a chosen point, MoveTo opens the map, and
 * AwaitMap reads away the chapters and features announced on the way until the map can be touched.
 * Opening dates are tested by changing rows of the master data and shifting the server's date,
 * which the game learns from the next answer. Battles, the hard way, events and the note at home
 * build on the same steps.
 */
#include "game_ui/main_quest/main_quest.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/story.h"
#include "api/records/quest.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/quest_top/quest_top.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/road.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 MainStory = 1, HardStory = 2, FestivalEvent = 101;
// Sequences count these places too: "1-1" has sequence 4 and "1-2" has 5. A player whose progress
// is Prologue + 1 has cleared "1-1" and stands before "1-2".
constexpr i32 Prologue = 3;  // places before the first chapter

/// The road of the game, as a player goes it.
struct MapWalk : RoadWalk {
  // Read from the server, so it shows what was really stored and not what the game believes; Place
  // gives the screen's side.
  one<Location> Progress() { return server->NewestPlayer()->With<&Location::LocationMasterId>(MainStory); }
  std::string Place() const { return TextOf("questText"); }

  /// Until the map can be touched. New chapters and features are read on the way.
  void AwaitMap(double seconds = 40) {
    for (double passed = 0; passed < seconds; passed += 0.2) {
      // Tested before anything is tapped, so a map that is ready is left untouched. The path alone
      // does not suffice, as it can be visible while input is blocked or a chapter is being
      // announced.
      if (IsSeen("path") && !IsSeen("uiBlock") && IsSeen("titleBar")) return;
      for (auto* told : {"playPerformanceButton", "CancelButton", "OkButton"}) {
        // The result is dropped on purpose: a button may still be covered, and the next round
        // tries again 0.2 seconds later.
        if (IsSeen(told)) (void)Hand::Tap(told);
      }
      engine.Pass(0.2);
    }
    // FAIL leaves only this method. The test that called it runs on, so later failures may merely
    // follow from this one.
    FAIL() << "the map stays closed; errors: " << testing::PrintToString(errors);
  }
};

}  // namespace

TEST_F(MapWalk, TheRoadLeadsFromHomeOverAStoryAndABattleToTheNextPlace) {
  GoHome();
  Tap("footerQuest");
  Await("pages");
  engine.Pass(2);
  Picture("quest_top");
  Tap("page#0");
  Await("playPerformanceButton");
  engine.Pass(1);
  Picture("map_chapter");
  AwaitMap();
  engine.Pass(1);
  Picture("map_story");
  EXPECT_TRUE(IsSeen("student")) << "who is in the story";
  EXPECT_EQ(Place(), "1-1");

  Tap("startButton");
  TapUntil("OkButton", "advance");  // which asks whether the voices shall be loaded
  TapThroughStory();
  AwaitMap();
  engine.Pass(1);
  Picture("map_battle");
  EXPECT_EQ(Place(), "1-2");
  EXPECT_EQ(Progress()->LastViewedChangeStageSequence, Prologue + 2) << "a place opens once";

  Tap("startButton");
  Await("sortieButton");
  engine.Pass(1);
  Tap("sortieButton");
  // Up to 300 seconds of the game's time. Guide texts are tapped away as they come, since the
  // battle may wait for them.
  for (int i = 0; i < 600 && !IsSeen("NextButton"); ++i) {  // nobody can skip the first ones
    if (IsSeen("guideText")) (void)Hand::Tap("guideText");
    engine.Pass(0.5);
  }
  Tap("NextButton");
  AwaitMap();
  // Sequence 5 is "1-2", the place of the battle just won; the map already offers the one after
  // it.
  EXPECT_EQ(Progress()->ClearedSequence, Prologue + 2);
  EXPECT_EQ(Place(), "1-3");
  Tap("clearRewardButton");
  Await("TitledRewardWindow");
  engine.Pass(1);
  Picture("map_rewards");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, ANewPlaceIsReachedOnFootAndOnlyOnce) {
  GoHome();
  SetProgress(MainStory, Prologue + 1);
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  Await("leader");
  auto before = Hand::Find("leader").OnCanvas().X;
  // Waits for the first 20 units so that the picture shows the leader under way. The distance is
  // judged only below, once the map can be touched.
  for (int i = 0; i < 100 && Hand::Find("leader").OnCanvas().X < before + 20; ++i) engine.Pass(0.1);
  Picture("map_walk");
  AwaitMap();
  EXPECT_GT(Hand::Find("leader").OnCanvas().X, before + 100);
}

/// The server has fought it, and its answer finds the player back at the title.
TEST_F(MapWalk, WhatABattleBringsIsToldToWhoeverLeavesItForTheTitle) {
  GoHome();
  for (auto* moment : {"before it has begun", "in its middle"}) {
    SCOPED_TRACE(moment);
    // Compared as string_view, because comparing two const char* would compare addresses.
    bool isFighting = moment == std::string_view("in its middle");
    // Set anew in both rounds: the battle of the first round has moved the progress on, and the
    // second needs the same place again.
    SetProgress(MainStory, Prologue + 1);
    MoveTo(Navigator(), MainQuestArgs{}).Forget();
    AwaitMap();
    Tap("startButton");
    Await("sortieButton");
    engine.Pass(1);
    // The answer takes 2 seconds but only 1 passes before the player leaves, so it is still on its
    // way then. The 15 seconds at the title let it arrive there.
    if (!isFighting) line.Delay = 2;
    Tap("sortieButton");
    engine.Pass(isFighting ? 12 : 1);
    if (isFighting) Picture("battle_left");
    MoveToStartScene(Navigator()).Forget();
    engine.Pass(15);
    line.Delay = 0.1;
    Tap("startButton");
    Await("RewardModalWindow", 40);
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    Arrive();
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, TheHardWayOpensBeforeThePlayersEyes) {
  GoHome();
  SetProgress(MainStory, Prologue + 9);
  auto& db = Get<IMemoryDB>();
  for (auto [map, place] : {std::pair(MainStory, "2-3"), {HardStory, "1-1"}}) {
    // A copy, so the original place stays and ten more are added behind it. Ids are made from map
    // and sequence, 10900 and up for the main story and 20900 and up for the hard one, so the two
    // maps do not overwrite each other's rows.
    auto row = *db.LocationNodesMaster.GetByLocationMasterId[map].First([&](auto& node) { return node.Name == place; });
    for (row.Sequence = 900; row.Sequence < 910; ++row.Sequence) {  // more places than can be seen at once
      row.Id = 10000 * map + row.Sequence;
      db.Update({row});
    }
  }
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  AwaitMap();
  EXPECT_EQ(Place(), "2-3");
  // The position of the first stage on the canvas tells how far the path is scrolled.
  auto whereItBegins = [] { return Hand::Find("path/stage").OnCanvas().X; };
  auto before = whereItBegins();
  Tap("changeDifficultyButton");
  Await("playPerformanceButton");  // what its chapter is about
  AwaitMap();
  Picture("map_hard");
  EXPECT_TRUE(IsSeen("rankingButton"));
  EXPECT_EQ(Place(), "1-1");
  MoveTo(Navigator(), RankingArgs{}).Forget();
  Await("Ranking");
  engine.Pass(1);
  // Forgotten before going back, so that the return cannot lean on a view kept from before: the
  // hard way has to be chosen again from what was remembered.
  Navigator().ForgetViews();
  Hand::Back();
  AwaitMap();
  EXPECT_TRUE(IsSeen("rankingButton")) << "the player comes back to the way that they were on";
  // Scrolls the hard way only. Back on the normal one, the path must begin where it did, within
  // one unit.
  Tap("path/rightArrow");
  engine.Pass(1);
  Tap("changeDifficultyButton");
  engine.Pass(1);
  EXPECT_NEAR(whereItBegins(), before, 1) << "the other way was scrolled";
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, HomeSaysWhereTheStoryLeads) {
  constexpr i32 LastOfFirstDay = Prologue + 18;
  GoHome();
  auto last = [&](i64 map) { return Get<IMemoryDB>().LocationNodesMaster.GetByLocationMasterId[map].Last()->Sequence; };
  // One player goes through all the rows in order. At 20 the next place is open, and at 21 it
  // waits for the next day, so a countdown appears; its number and unit depend on the time of day
  // and are left open. The last row finds the main story finished by the row before.
  for (auto [map, progress, note] : {std::tuple(MainStory, LastOfFirstDay - 1, "物語のつづきへ"),
                                     {MainStory, LastOfFirstDay, "つづきまで[0-9]+(時間|分)"},
                                     {MainStory, last(MainStory), "ハードルートへ"},
                                     {HardStory, last(HardStory), "歩いてきた道へ"}}) {
    SetProgress(map, progress);
    engine.Pass(0.5);
    EXPECT_THAT(TextOf("storyNote"), testing::MatchesRegex(note));
  }
}

/// Whoever stands on the map at that moment is told as on arrival.
TEST_F(MapWalk, AChapterThatOpensWithTheDayIsAnnounced) {
  GoHome();
  SetProgress(MainStory, Prologue + 7);
  auto& db = Get<IMemoryDB>();
  auto& time = Get<IAdjustedTime>();
  constexpr i32 Opening = Prologue + 8;
  // Copies are gathered first and changed in a second loop, because Update would alter the index
  // while it is being walked.
  std::vector<LocationNodeMaster> later;
  for (auto& place : db.LocationNodesMaster.GetByLocationMasterId[MainStory]) {
    if (place->Sequence >= Opening) later.push_back(*place);
  }
  ASSERT_FALSE(later.front().ChangeStageAssetId.empty()) << "a chapter begins there";
  for (auto& place : later) {
    place.UnlockDate = time.NextDailyResetTime();
    // Server and game each keep their own master data, and both must hold the new date, or one
    // would open the chapter while the other keeps it shut.
    server->Define(place);
    db.Update({place});
  }
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  AwaitMap();
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("startButton"));
  auto left = time.NextDailyResetTime() - time.Now();
  // The cast cuts off a fraction of a second, and the 2 make up for it: with 3600.7 seconds left
  // the date moves by 3602, just past the reset.
  server->Set().secondsAhead += std::chrono::duration_cast<std::chrono::seconds>(left).count() + 2;
  Ask(GetApiFlashes);  // any answer tells the date
  Await("playPerformanceButton");
  engine.Pass(1);
  Picture("map_new_day");
  EXPECT_FALSE(IsSeen("titleBar"));
  EXPECT_THAT(TextOf("chapterTitle"), testing::HasSubstr("第2章"));
  AwaitMap();
  EXPECT_EQ(Progress()->LastViewedChangeStageSequence, Opening);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, HomeCountsTheHoursUntilTheStoryGoesOn) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto next = *db.LocationNodesMaster.GetByLocationMasterId[MainStory].First();
  // The half hour keeps the result away from a full hour: 5.5 hours read as 5, and after two hours
  // 3.5 read as 3, however many seconds the test itself takes.
  next.UnlockDate = Get<IAdjustedTime>().Now() + std::chrono::minutes(5 * 60 + 30);
  SetProgress(MainStory, 0);
  db.Update({next});
  engine.Pass(0.5);
  EXPECT_EQ(TextOf("storyNote"), "つづきまで5時間");
  server->Set().secondsAhead += 2 * 3600;
  Ask(GetApiFlashes);  // any answer tells the date
  engine.Pass(1.5);
  EXPECT_EQ(TextOf("storyNote"), "つづきまで3時間");
}

TEST_F(MapWalk, TheLastChapterRemembersWhatThePlayerHasSaid) {
  constexpr i64 InTheClubroom = 1021, LetUsPlay = 1021012;
  // Set before GoHome, so that the player's whole session lies on the fourth day.
  server->Set().secondsAhead = 3 * 24 * 3600;  // it opens on the fourth day
  GoHome();
  // The choice is sent straight to the server instead of being played. It has to come before the
  // map opens, whose text at the branch is expected to follow from it.
  auto said = Get<IApiClient>()(PostApiEpisodeScenesBranchSelection, InTheClubroom, LetUsPlay);
  SetProgress(MainStory, Prologue + 28);
  MoveTo(Navigator(), MainQuestArgs{}).Forget();
  TapUntil("CancelButton", "playPerformanceButton");  // features have opened, too
  engine.Pass(1);
  EXPECT_EQ(TextOf("chapterTitle"), "終章「遊んだ放課後」");
  Picture("map_last_chapter");
  AwaitMap();
  engine.Pass(1);
  Picture("map_branch");
  EXPECT_THAT(TextOf("scenarioText"), testing::EndsWith("返事は、また明日"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, ADoorThatHasJustOpenedSaysSoInTheHall) {
  constexpr i64 Exercises = 4;
  GoHome();
  SetProgress(MainStory, Prologue + 5);
  MoveTo(Navigator(), QuestTopArgs{}).Forget();
  // Asks the server anew at each call, so the loop below sees the phase change as soon as it is
  // stored.
  auto door = [&] { return server->NewestPlayer()->With<&UnlockFunction::UnlockFunctionMasterId>(Exercises); };
  for (int i = 0; i < 150 && door()->UnlockFunctionViewPhase != UnlockFunctionViewPhases::OpenViewed; ++i) {
    if (IsSeen("CancelButton")) (void)Hand::Tap("CancelButton");
    engine.Pass(0.1);
  }
  // The loop also ends when its 15 seconds are over, so the phase is checked once more.
  EXPECT_EQ(door()->UnlockFunctionViewPhase, UnlockFunctionViewPhases::OpenViewed);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MapWalk, AnEventHasAMapOfItsOwn) {
  GoHome();
  MoveTo(Navigator(), MainQuestArgs{FestivalEvent}).Forget();
  AwaitMap();
  engine.Pass(1);
  Picture("map_event");
  EXPECT_EQ(Place(), "1-1");
  EXPECT_THAT(TextOf("unlockDateText"), testing::EndsWith("日後に解放"));
  // The tap must have no effect: the start button still offers the story of the normal way.
  Tap("changeDifficultyButton");  // not before the normal way has been gone
  engine.Pass(1);
  EXPECT_EQ(TextOf("startButton"), "シナリオ再生");
}
