/*
 * Sends a party through the maze, from the entrance over the forks to the results and the store,
 * and checks that nothing is told, paid or walked twice. GoOn answers whatever page is in front,
 * so a search can be played to its end although chance decides what it meets. Where a certain
 * situation is needed, a test writes it into the server's run and calls GetState, since the game
 * does not notice such a change by itself. Tests of lost connections run twice: once the command
 * never arrives, and once it is carried out but its answer is lost.
 */
#include "game_ui/maze/maze.h"

#include <set>

#include "api/connection/api_client.h"
#include "api/endpoints/quest.h"
#include "api/records/maze.h"
#include "api/records/maze_run.h"
#include "api/records/notification.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/maze_run.h"
#include "standin/profiles.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

namespace {

struct MazeWalk : Walk {
  MazePhases Phase() {
    auto& state = *Get<IMazeStateService>().State;
    return state ? state->Phase : MazePhases();
  }
  void EnterMaze() { MoveTo(Navigator(), MazeArgs()).Forget(); }
  /// As somebody who knows the story of its discovery.
  void BeginAtEntrance() {
    // The introduction has to be marked as read before the maze is entered, or its story would
    // stand before the entrance. The request is not awaited; the second that passes gives it time
    // to be answered.
    GoHome();
    auto introduction = Get<IMemoryDB>().MazesMaster.First()->IntroductionEpisodeMasterId;
    Get<IEpisodeService>().PostRead(introduction, false).Forget();
    engine.Pass(1);
    EnterMaze();
    Await("questPreparationButton");
    engine.Pass(3);
  }
  // Needs the entrance on the screen and ends at the first fork. The members belong to the run
  // that the sortie begins, so their levels can be raised only after it.
  void BeginSearch() {
    Tap("questPreparationButton");
    Await("sortieButton");
    engine.Pass(1);
    Tap("sortieButton");
    Await("selectRouteButton", 40);
    // Chance decides whom a search meets: the party is strong enough for all of them.
    for (auto& member : server->NewestPlayer()->Remember().Maze.Members) member.Level = 60;
  }
  /// Whatever the maze asks for next. Each kind of place is painted once.
  void GoOn() {
    struct Place {
      const char *item, *name;
    };
    // The order is a ranking, as the first item seen is the one tapped. The relic result comes
    // before the route because its window can lie over the fork. Names differ by case: nextButton
    // closes an outcome, NextButton a battle. Both ways out of a battle share one name and so one
    // picture.
    constexpr Place Places[] = {
        {"MazeEventRelicResultWindow/CancelButton", "relic_result"},
        {"selectRouteButton", "route"},
        {"relics/takeRelicButton", "relics"},
        {"leaveButton", "shop"},
        {"nextButton", "outcome"},
        {"eventOption", "event"},
        {"helpKind", "help"},
        {"helper", "helpers"},
        {"decisionButton", "formation"},
        {"skipButton", "battle"},
        {"NextButton", "battle_result"},
        {"HomeButton", "battle_result"},
    };
    for (auto& place : Places) {
      if (!IsSeen(place.item)) continue;
      // insert reports true only for a new name, which limits the pictures to one for each kind.
      // The set also serves as the record of what a search has met.
      if (seen.insert(place.name).second) {
        engine.Pass(1);
        Picture(std::string("maze_") + place.name);
      }
      (void)Hand::Tap(place.item);
      break;
    }
    engine.Pass(0.5);
  }
  void Search() {
    // The results are looked for before each step, so they are left standing for the caller. 1500
    // rounds are at least 750 seconds of the game's time.
    for (int i = 0; i < 1500 && !IsSeen("nextResultButton"); ++i) GoOn();
    Await("nextResultButton");
  }
  std::set<std::string> seen;
};

}  // namespace

TEST_F(MazeWalk, ASearchLeadsFromTheEntranceThroughTheStoreToTheNext) {
  BeginAtEntrance();
  Picture("maze_entrance");
  BeginSearch();
  Search();
  engine.Pass(1);
  Picture("maze_results");
  auto found = TextOf("totalOre");
  Tap("nextResultButton");
  Await("guideCompleteButtonHole");
  engine.Pass(1);
  Picture("maze_store");
  EXPECT_EQ(TextOf("guideStoneHole"), found) << "all of it can be spent";
  // Sums the levels on the server. The store shows a rise at once, but this sum may grow only
  // after the player has left it.
  auto levels = [this] {
    i32 sum = 0;
    for (auto& piece : server->NewestPlayer()->All<TypeEquipment>()) sum += piece->Level;
    return sum;
  };
  auto before = levels();
  Tap("category#0");
  engine.Pass(1);
  auto offered = TextOf("tuneUp/statusText");
  Tap("upgradeButton");
  Picture("maze_store_rise");
  EXPECT_NE(TextOf("tuneUp/statusText"), offered);
  EXPECT_EQ(levels(), before) << "nothing is bought before the player leaves";
  Tap("guideCompleteButtonHole");
  engine.Pass(1);
  // This question does not have to come, so its absence is no failure.
  if (IsSeen("TextModalWindow/OkButton")) Tap("TextModalWindow/OkButton");
  // The first area has a story at its end, and what was received and achieved is told at the entrance.
  bool hasAchieved = false;
  // One tap in a round, with choices before the advance. The achievement is looked for after the
  // time has passed, so the loop ends with its window still open.
  for (int i = 0; i < 6000 && !hasAchieved; ++i) {
    for (auto* told : {"choice0", "advance", "RewardModalWindow/OkButton"}) {
      if (!IsSeen(told)) continue;
      (void)Hand::Tap(told);
      break;
    }
    engine.Pass(0.05);
    hasAchieved = IsSeen("MazeAchievementUnlockedWindow/CancelButton");
  }
  engine.Pass(1);
  Picture("maze_achieved");
  Tap("MazeAchievementUnlockedWindow/CancelButton");
  Await("questPreparationButton");
  EXPECT_GT(levels(), before);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MazeWalk, TheFirstVisitBeginsWithTheStoryOfItsDiscovery) {
  GoHome();
  EnterMaze();
  Await("advance", 30);
  engine.Pass(3);
  Picture("maze_discovery");
  // An empty answer means that the tap reached its item and nothing lay over it.
  EXPECT_EQ(Hand::Tap("advance"), "") << "the story is in front";
  EXPECT_FALSE(IsSeen("questPreparationButton"));
}

TEST_F(MazeWalk, ASearchGoesOnWhereItStood) {
  BeginAtEntrance();
  BeginSearch();
  engine.Pass(1);
  EXPECT_FALSE(Get<IGameNotificationsMessageBroker>().Enabled())
      << "news wait until the player is back at the entrance";
  Tap("searchStatusButton");
  Await("MazeSearchStatusWindow");
  engine.Pass(1);
  Picture("maze_status");
  Tap("recommended");
  Await("PartyBonusWindow");
  engine.Pass(1);
  Picture("maze_recommended");
  Tap("PartyBonusWindow/CancelButton");
  Tap("MazeSearchStatusWindow/CancelButton");
  // Stops as soon as relics are offered and takes none, so that the restart falls into an open
  // decision.
  for (int i = 0; i < 600 && !IsSeen("relics/relic"); ++i) GoOn();

  Start();  // as after a crash
  Tap("startButton");
  Arrive();
  EnterMaze();
  // No fork is passed on the way: the game has to learn from the server that relics were being
  // chosen.
  Await("relics/relic");
  engine.Pass(1);
  Tap("relics/takeRelicButton");
  Await("MazeEventRelicResultWindow/CancelButton");
  Tap("MazeEventRelicResultWindow/CancelButton");

  Tap("stopSearchButton");
  Await("TextModalWideWindow/OkButton");
  engine.Pass(1);
  Picture("maze_stop");
  Tap("TextModalWideWindow/OkButton");
  Await("retrieveButton");
  engine.Pass(2);
  // Ore is read from the game's state and gems from the server, so both sides of the trade are
  // checked. Without a search the ore counts as 0.
  auto ore = [this] { return Get<IMazeStateService>().OreAmount().value_or(0); };
  auto gems = [this] { return server->NewestPlayer()->Only<Currency>()->FreeGem; };
  auto oreBefore = ore();
  auto gemsBefore = gems();
  Tap("retrieveButton");
  Await("MazeRetrieveWindow/OkButton");
  engine.Pass(1);
  Picture("maze_retrieve");
  Tap("MazeRetrieveWindow/OkButton");
  engine.Pass(1);
  EXPECT_GT(ore(), oreBefore);
  // Exactly one payment: 500 free gems become 400.
  EXPECT_EQ(gems(), gemsBefore - 100);
  Tap("retrieveButton");
  EXPECT_FALSE(IsSeen("MazeRetrieveWindow")) << "nothing is lost any more";
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MazeWalk, WhatWasFoundIsToldOnceAndAlsoToTheQuick) {
  constexpr auto Found = "MazeEventRelicResultWindow/CancelButton";
  BeginAtEntrance();
  BeginSearch();
  // A reference into the server's own data: writing to it changes the run there, and later reads
  // show what the game's commands have done to it.
  auto& run = server->NewestPlayer()->Remember().Maze;
  run.Phase = MazePhases::RelicSelection;
  run.Offered = {10001, 10002, 10003};
  EXPECT_TRUE(Await(Get<IMazeStateService>().GetState()));
  Tap("relics/takeRelicButton");
  // An impatient player taps the fork every 0.05 seconds while the result is coming up. None of
  // these taps may get through, which the phase below proves: it is still the choice of a route.
  for (int i = 0; i < 60 && !IsSeen(Found); ++i) {
    (void)Hand::Tap("selectRouteButton");
    engine.Pass(0.05);
  }
  Tap(Found);
  EXPECT_EQ(run.Phase, MazePhases::RouteSelection);

  Tap("stopSearchButton");
  // This button goes home and keeps the search, which is why the fork is back on the next visit;
  // OkButton would end it.
  Tap("TextModalWideWindow/CustomFirstButton");
  Await("screenOnButton");
  EnterMaze();
  Await("selectRouteButton");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen(Found)) << "whoever comes back has been told";

  // Ways, encounter and phase are set together and put the player right into an event, without
  // waiting for chance to bring one.
  run.Ways.assign(6, {MazeRouteTypes::Event});
  run.Encounter = 0;
  run.Phase = MazePhases::EncounterDecision;
  EXPECT_TRUE(Await(Get<IMazeStateService>().GetState()));
  Tap("eventOption");
  Tap(Found);
  Tap("nextButton");
  Await("selectRouteButton");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen(Found)) << "at the next fork";
}

TEST_F(MazeWalk, NewsDoNotGiveAwayHowABattleEnds) {
  BeginAtEntrance();
  BeginSearch();
  // One way at each step, and a battle on it, so the first fork leads to a fight for certain.
  server->NewestPlayer()->Remember().Maze.Ways.assign(6, {MazeRouteTypes::Battle});
  // The broker is switched off during a search, so the news of the new rank has to wait. If its
  // window came up before the battle's result, it would give the victory away.
  Get<IGameNotificationsMessageBroker>().Publish({PlayerRankUp{.IsRankUp = true, .BeforeRank = 1, .AfterRank = 2}});
  Tap("selectRouteButton");
  Await("LevelUpWindow", 300);
  EXPECT_TRUE(Hand::Find("NextButton")) << "it has ended already";
}

TEST_F(MazeWalk, EveryPlaceOnTheWayCanBePassed) {
  using enum MazeRouteTypes;
  BeginAtEntrance();
  BeginSearch();
  // One entry for each step with a single way in it, so the player cannot get round any of them.
  server->NewestPlayer()->Remember().Maze.Ways = {{EliteBattle}, {Event}, {Shop}, {Help}, {Rest}, {BossBattle}};
  EXPECT_THAT(TextOf("routeDetail"), testing::EndsWith("。"));
  Search();
  for (auto* place : {"event", "outcome", "shop", "help", "helpers", "formation"}) {
    EXPECT_TRUE(seen.contains(place)) << place;
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(MazeWalk, WhatALostAnswerWouldHaveToldIsThere) {
  BeginAtEntrance();
  for (bool isDone : {false, true}) {
    Tap("questPreparationButton");
    Await("sortieButton");
    engine.Pass(1);
    // False loses the command itself, true only the answer to it. callsUntilDrop = 0 hits the next
    // call, here the sortie.
    server->Set().losesAnswers = isDone;
    server->Set().callsUntilDrop = 0;
    Tap("sortieButton");
    Await("selectRouteButton");
    auto& run = server->NewestPlayer()->Remember().Maze;
    run.Phase = MazePhases::SearchResults;
    run.DefeatLoss = 50;
    EXPECT_TRUE(Await(Get<IMazeStateService>().GetState()));
    engine.Pass(1);

    auto gems = [](const auto& rows) { return rows->FreeGem; };
    auto before = gems(server->NewestPlayer()->Only<Currency>());
    Tap("retrieveButton");
    Await("MazeRetrieveWindow/OkButton");
    // The first drop is used up, so it is set again for the payment.
    server->Set().callsUntilDrop = 0;
    Tap("MazeRetrieveWindow/OkButton");
    engine.Pass(1);
    // The server and the game's copy must both show one payment. From 1000 gems 900 remain; 800
    // would mean that an order already carried out was paid again.
    EXPECT_EQ(gems(server->NewestPlayer()->Only<Currency>()), before - 100);
    EXPECT_EQ(gems(Get<IMemoryDB>().Currencies.First()), before - 100);
    // Clears the run on the server, and the GetState after it brings the game back to the entrance
    // for the second round.
    run = {};
    EXPECT_TRUE(Await(Get<IMazeStateService>().GetState()));
    Await("questPreparationButton");
    engine.Pass(1);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The maze tells whether the server has heard a command whose answer was lost: nobody goes the same way twice.
TEST_F(MazeWalk, ALostConnectionChangesNothingAboutTheWay) {
  BeginAtEntrance();
  BeginSearch();
  auto& run = server->NewestPlayer()->Remember().Maze;
  // Rest asks for no fight, so each step ends at the next fork.
  run.Ways.assign(6, {MazeRouteTypes::Rest});
  EXPECT_TRUE(Await(Get<IMazeStateService>().GetState()));
  for (bool isDone : {false, true}) {
    engine.Pass(1);
    auto step = run.Step;
    server->Set().losesAnswers = isDone;
    server->Set().callsUntilDrop = 0;
    Tap("selectRouteButton");
    for (int i = 0; i < 100 && run.Step == step; ++i) engine.Pass(0.1);
    // Time for a command sent twice to do its harm: from step 1 the run must stand at 2, not at 3.
    engine.Pass(2);
    Await("selectRouteButton");
    EXPECT_EQ(run.Step, step + 1);
  }
  EXPECT_THAT(errors, testing::IsEmpty());

  // Those who go on are put in their places on a page of their own.
  for (bool isDone : {false, true}) {
    run.Phase = MazePhases::PartyFormation;
    Get<IMazeStateService>().GetState().Forget();
    Tap("resetButton");
    // Slots count from 0 and positions from 1, so slot 3 gives position 4. The rounds use
    // different slots, so the second cannot pass on what the first has left behind.
    Tap(isDone ? "party/slot#3" : "party/slot#4");
    Tap("character");
    server->Set().losesAnswers = isDone;
    server->Set().callsUntilDrop = 0;
    Tap("decisionButton");
    Await("selectRouteButton");
    EXPECT_EQ(run.Members[0].Position, isDone ? 4 : 5);
  }
  EXPECT_THAT(errors, testing::IsEmpty());

  // On another device the player has gone on meanwhile.
  run.Phase = MazePhases::SearchResults;
  // The game has not been told of the new phase and still shows the fork. The tap runs into the
  // difference, and after the notice the player must land on the results.
  Tap("selectRouteButton");
  Tap("TextModalWindow/CancelButton");
  Await("nextResultButton");
  run.Phase = MazePhases::RouteSelection;
  // The other direction, without a tap: the fetched state alone has to bring the page back to the
  // fork.
  Get<IMazeStateService>().GetState().Forget();
  Await("stopSearchButton");
  engine.Pass(1);

  // Where the search stands cannot be told: the player can ask again, or turn back.
  Tap("stopSearchButton");
  Tap("TextModalWideWindow/CustomFirstButton");
  Await("screenOnButton");
  server->Set().dropConnections = true;
  EnterMaze();
  Await("emergency/CancelButton", 60);
  // Both offers are declined, which leaves the player on the page with its retry button.
  Tap("emergency/CancelButton");
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("maze_lost");
  // The line must work again before the retry, or the same questions would come back.
  server->Set().dropConnections = false;
  Tap("retryButton");
  Await("selectRouteButton");
}
