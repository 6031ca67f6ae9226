/*
 * Plays stretches of the game as clients would, over the server's endpoints, and compares the
 * answers with the rows that the server holds. Many of the tests are about what outlives a
 * restart: they play, change rows or saved files by hand, start a new server on the same folder
 * and look again. The season and the circles are read when a server starts, so the tests write
 * those files before a restart. The others keep one server and follow a battle, a maze, friends, a
 * circle or codes.
 */
#include <QJsonArray>
#include <QJsonObject>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>

#include <unistd.h>

#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "base/json.h"
#include "engine/files.h"
#include "standin/goods.h"
#include "standin/till.h"
#include "tests/standin/client.h"

using namespace standin;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct GameTest : ServerTest {
  /// The rows of one kind that the server holds for a player.
  template <class T>
  std::vector<one<T>> Held(const Client& client) {
    // The player is looked up by code at each call, so this also works after a restart with a
    // client from before it.
    return server->FindPlayer(client.userCode)->All<T>();
  }
};

// Saves its games in a folder of its own and can put a new server in place of the running one.
// Clients may go on with the new server under the token they have, as the test with two devices
// shows.
struct SavedGameTest : GameTest {
  std::string folder = testing::TempDir() + "saved-games" + std::to_string(getpid());  // tests run side by side
  // Whatever an earlier process with the same number left behind would be taken for saved games,
  // so the folder goes first.
  SavedGameTest() { std::filesystem::remove_all(folder), Restart(); }
  // The server has to end before its folder is removed, or it could still write there.
  ~SavedGameTest() { server.reset(), std::filesystem::remove_all(folder); }

  void Restart() { Restart(folder); }
  void Restart(const std::string& games) {
    // The old server must be gone before the new one is made. While it lives its address is taken,
    // and the new one would come up under another, as TheServerIsFoundWhereItWas checks with two
    // at once.
    server.reset();
    server = std::make_unique<GameServer>(GameServerOptions{.world = WORLD, .savedGames = games});
  }
};

constexpr i64 GemProduct = 102, GemsInIt = 300, FirstEpisode = 101, FirstQuest = 1001, MainQuestMap = 1;

}  // namespace

// Moves the beginning of the season by hand and looks at what follows it. Two days in, the
// festival and its cleared steps go on. After 22 days another season has come, in which the
// festival starts over while the main quest keeps its progress.
TEST_F(SavedGameTest, TheCalendarGoesOnOverNight) {
  constexpr i64 FestivalMap = 101, Festival = 101, Mine = 19, LastChapter = 1029;
  constexpr std::chrono::days OneDay{1};
  std::string code;
  {
    Client anna(*this, "anna");
    code = anna.userCode;
    auto& held = *server->FindPlayer(code);
    for (auto map : {MainQuestMap, FestivalMap}) held.Add(Location{.LocationMasterId = map, .ClearedSequence = 2});
    held.Remove(held.With<&UnlockFunction::UnlockFunctionMasterId>(Mine));  // as if it were new in the world
    // Begun goes back by one day, 86,400 seconds, so the player started before today and yet
    // within the season that restart(2) describes.
    held.Remember().Begun -= std::chrono::seconds(OneDay).count();
  }
  auto now = Instant::FromUnixSeconds(std::time(nullptr));
  auto restart = [&](int daysAfterTheBeginning) {
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // when the new server reads it.
    std::ofstream(folder + "/season") << (now - daysAfterTheBeginning * OneDay).UnixSeconds();
    Restart();
  };
  auto cleared = [&](i64 map) {
    return server->FindPlayer(code)->With<&Location::LocationMasterId>(map)->ClearedSequence;
  };
  auto isStoryDated = [&] { return bool(server->TheWorld().Find<LocationNodeMaster>(LastChapter)->UnlockDate); };
  auto festivalBegan = [&] { return *server->TheWorld().Find<EventMaster>(Festival)->StartDate; };

  restart(2);
  // Six days tell the two cases apart: with the season 2 days old the festival began longer ago
  // than that, with the season 22 days old it began later.
  EXPECT_LT(festivalBegan(), now - 6 * OneDay);
  EXPECT_EQ(cleared(FestivalMap), 2);
  EXPECT_TRUE(isStoryDated());
  // The row was removed by hand above, so a start has to have put it back.
  EXPECT_TRUE(server->FindPlayer(code)->With<&UnlockFunction::UnlockFunctionMasterId>(Mine));
  restart(22);
  EXPECT_GT(festivalBegan(), now - 6 * OneDay);
  EXPECT_EQ(cleared(FestivalMap), 0) << "it is another festival";
  EXPECT_FALSE(isStoryDated()) << "it was told in the season before";
  EXPECT_EQ(cleared(MainQuestMap), 2);
}

// A season that ended while the server was down is settled at the next start, and only once: the
// second run has to find the same two presents and not four.
TEST_F(SavedGameTest, ASeasonPaysWhatWasReachedInIt) {
  constexpr i64 FestivalGoal = 19, TenDraws = 22, WishList = 10;
  auto draw = [](Client& client, int times) {
    client(PostApiDebugGivePaidGem, 100'000);
    for (int i = 0; i < times; ++i) client(PostApiGachasRoll, TenDraws);
  };
  std::string code;
  {
    Client anna(*this, "anna");
    code = anna.userCode;
    anna(PostApiCircleJoinRequest, "C00000001");
    anna(PostApiDebugsSetMissionCount, FestivalGoal, 5);
    draw(anna, 3);
    server->FindPlayer(code)->Remember().Begun -= 1;
    Client ben(*this, "ben");
    ben(PostApiCircleJoinRequest, "C00000003"), ben(PostApiCircleBattleGet);
    auto& his = *server->FindPlayer(ben.userCode);
    // Ben takes part in the battle with 99 kills and then deletes his account, so the season has
    // to be settled with one of its fighters gone.
    his.Edit(his.Only<CircleBattleMember>(), [](auto& own) { own.ControlRate = 1, own.SecondHalfKillCount = 99; });
    ben(PostApiAccountDelete);
  }
  auto now = std::time(nullptr);
  std::ofstream(folder + "/season") << now - 22 * 24 * 3600;
  auto sent = [&](i64 message) {
    return server->FindPlayer(code)->AllWith<&Inbox::InboxMessageMasterId>(message).size();
  };
  for (int run = 0; run < 2; ++run) {
    Restart();
    EXPECT_EQ(sent(PresentForTheLate), 2);
    EXPECT_GT(sent(PresentAfterCircleBattle), 0);
    EXPECT_EQ(server->FindPlayer(code)->With<&Mission::MissionMasterId>(FestivalGoal)->CurrentCount, 0);
  }
  Client anna(*this, "anna");
  // Three rolls of ten before the restart and one after it make 40, so the wish list opens only if
  // draws are counted across seasons.
  draw(anna, 1);
  EXPECT_TRUE(server->FindPlayer(code)->With<&UnlockFunction::UnlockFunctionMasterId>(WishList)) << "after 40 draws";
  for (auto& circle : anna(GetApiCircleBattleRankings)[0]->RankingCircleBattles) {
    EXPECT_EQ(*circle->Score->KillCount, 0) << "this battle has just begun";
  }
}

/// Clients name their copies of pictures and films after it.
TEST_F(SavedGameTest, TheServerIsFoundWhereItWas) {
  auto before = server->EnvironmentUrl();
  Restart();
  EXPECT_EQ(server->EnvironmentUrl(), before);
  // The first server is still running here, so the same folder leads to another address.
  GameServer other({.world = WORLD, .savedGames = folder});
  EXPECT_NE(other.EnvironmentUrl(), before) << "it is taken";
}

// Follows one payment through three restarts, one after each step: paid, credited, handed out. The
// receipt is processed twice and still leaves one pending product, so the balance has to rise by
// 300 and not by 600.
TEST_F(SavedGameTest, WhatWasPaidForIsThereAfterARestart) {
  i64 before;
  {
    Client anna(*this, "anna");
    before = GemsOf(*server->FindPlayer(anna.userCode), GemTypes::Paid);
    anna(PostApiShopPurchase, GemProduct);
    EXPECT_THAT(anna.faults, SizeIs(1)) << "nothing was paid yet";
    // The store is paid, but the game hears nothing of it before the restart, as if the client had
    // been lost in between.
    server->Store().Answer("buy", {{"openId", "anna"}, {"productId", "afterschool.gem300"}});
  }
  Restart();
  Client anna(*this, "anna");
  auto open = (*server->Store().Answer("start", {{"openId", "anna"}}))["open"].toArray();
  ASSERT_EQ(open.size(), 1) << "paid, and never credited";
  auto sold = open[0].toObject();
  for (int i = 0; i < 2; ++i) {  // the store tells it again until it hears of the credit
    auto result = anna(PostApiPaymentVantorGameplayerProcessReceipt,
                       {.Receipt = sold["receipt"].toString().toStdString(),
                        .ReceiptSignature = sold["signature"].toString().toStdString()});
    EXPECT_EQ(result->Result, VantorProcessReceiptResults::Success);
  }
  Restart();
  anna = Client(*this, "anna");
  ASSERT_THAT(Held<PendingShopProduct>(anna), SizeIs(1));
  EXPECT_THAT(anna(PostApiShopPurchase, GemProduct), SizeIs(2));
  EXPECT_THAT(anna.deleted, SizeIs(1));
  Restart();
  EXPECT_EQ(GemsOf(*server->FindPlayer(anna.userCode), GemTypes::Paid), before + GemsInIt);
  EXPECT_THAT(Held<PendingShopProduct>(anna), IsEmpty());
}

// Looks at the files as they lie while the server still runs, so nothing that it might save at its
// end can help. The draws must be on disk once the client has its answer.
TEST_F(SavedGameTest, WhatHasBeenToldIsKeptHoweverTheServerEnds) {
  constexpr i64 TenDraws = 22;
  Client anna(*this, "anna");
  anna(PostApiGachasRoll, TenDraws);
  auto students = Held<Character>(anna).size();
  auto ended = folder + "-ended";  // as it lies there at this moment
  std::filesystem::copy(folder, ended, std::filesystem::copy_options::recursive);
  Restart(ended);
  EXPECT_THAT(Held<Character>(anna), SizeIs(students));
  server.reset(), std::filesystem::remove_all(ended);
}

TEST_F(SavedGameTest, AWishThatWasRefusedIsNobodyElses) {
  Client anna(*this, "anna"), ben(*this, "ben");
  auto students = Held<Character>(ben).size();
  // A plain file takes the place of the folder, so nothing can be saved inside it until the folder
  // is moved back.
  std::filesystem::rename(folder, folder + "-aside");
  std::ofstream(folder) << "the disk takes nothing more";
  for (auto& wish : {PostApiAccountDelete, PostApiDebugReset}) {
    server->Set().secondsAhead += 3600;  // when she was last seen is to be written
    // Each refused wish brings one fault. The checks after the loop make sure that nothing of it
    // was done: she is still found, and her session still answers 200.
    anna(wish);
    EXPECT_THAT(anna.faults, SizeIs(1));
  }
  // While nothing can be saved, neither a known device nor a new one is given a token.
  for (auto* device : {"anna", "carla"}) EXPECT_EQ(Client(*this, device).token, "");
  std::filesystem::remove(folder), std::filesystem::rename(folder + "-aside", folder);
  ben(PostApiDebugGiveCharacters);
  EXPECT_GT(Held<Character>(ben).size(), students);
  EXPECT_TRUE(server->FindPlayer(anna.userCode));
  anna(GetApiFriends);
  EXPECT_EQ(anna.response.StatusCode, 200) << "no other device has taken her place";
  EXPECT_THAT(Client(*this, "carla")(GetApiFriendsReceivedRequests), Not(IsEmpty())) << "as everybody who is new";
}

/// Prices and goals of the new version are lower, and nobody signs in until it has been started again.
TEST_F(SavedGameTest, WhatAnUpdateBringsIsToldOnce) {
  constexpr i64 ManyDays = 50, Daichi = 101001, HisTitle = 151;
  Client anna(*this, "anna");
  auto& player = *server->FindPlayer(anna.userCode);
  // The rows are edited directly and not through the calls that raise them, so they stand there
  // like rows saved when the goals were higher.
  player.Edit(player.All<Character>().front(), [](Character& student) { student.AffectionLevelPoint = 1000; });
  player.Edit(player.With<&Mission::MissionMasterId>(ManyDays), [](Mission& mission) { mission.CurrentCount = 4; });
  player.Edit(player.With<&Character::CharacterMasterId>(Daichi), [](Character& c) { c.AffectionLevel = 3; });
  // The second start comes before any sign-in. It must neither lose the news nor add it again.
  for (int run = 0; run < 2; ++run) Restart();
  EXPECT_TRUE(server->FindPlayer(anna.userCode)->With<&Trophy::TrophyMasterId>(HisTitle)) << "who is that close";
  auto rise = [](auto& told) { return told.template As<AffectionLevelUp>() != nullptr; };
  auto success = [](auto& told) {
    auto* update = told.template As<MissionUpdate>();
    return update && update->MissionMasterId == ManyDays;
  };
  for (int signIn = 0; signIn < 2; ++signIn) {
    anna = Client(*this, "anna");
    // The comparison with 0 is 1 at the first sign-in and 0 at the second, which is just the count
    // expected.
    EXPECT_EQ(std::ranges::count_if(anna.notifications, rise), signIn == 0);
    EXPECT_EQ(std::ranges::count_if(anna.notifications, success), signIn == 0);
    Restart();
  }
}

/// Offers had other numbers for a while. What was exchanged then, and before, is used up all the same.
TEST_F(SavedGameTest, WhatWasExchangedStaysExchanged) {
  constexpr i64 Daily = 1, Medals = 2, Circles = 4;
  Client anna(*this, "anna");
  auto& player = *server->FindPlayer(anna.userCode);
  // One number can mean different offers in different exchanges: 9,000,016 stays what it is under
  // Medals, but not under Daily.
  for (auto [exchange, offer, quantity] : {std::tuple(Medals, 9'000'016, 3), std::tuple(Medals, 9'000'022, 2),
                                           std::tuple(Daily, 9'000'016, 1), std::tuple(Circles, 9'000'042, 1)}) {
    player.Add(ExchangeThing{.ExchangeMasterId = exchange, .ExchangeThingMasterId = offer, .Quantity = quantity});
  }
  std::map<i64, i32> exchanged;
  Restart();
  // Quantities are added up per offer, so it does not matter whether the server joins rows. The 3
  // and 2 from Medals make 5 for 9,000,016, and the single ones from Daily and Circles come back
  // under 105 and 9,000,027.
  for (auto& row : Held<ExchangeThing>(anna)) exchanged[row->ExchangeThingMasterId] += row->Quantity;
  EXPECT_EQ(exchanged, (std::map<i64, i32>{{9'000'016, 5}, {105, 1}, {9'000'027, 1}}));
}

TEST_F(SavedGameTest, InvitationsWithoutAnEndStillInvite) {
  constexpr auto Circle = "C00000002";
  Client anna(*this, "anna");
  // The server ends first, so that it cannot write its own circles over the file edited here.
  server.reset();
  auto file = folder + "/circles.json";
  auto circles = *ReadJson(*Files::Read(file));
  auto circle = circles[Circle].Members();
  // Puts a bare list of user codes in place of the invited, which says nothing of when an
  // invitation ends. The circle must have this key already.
  std::ranges::find(circle, "Invited", &Value::Object::value_type::first)->second = Value::List{anna.userCode};
  // The file then holds this one circle only, and the server has to start from that.
  Files::Write(file, WriteJson(Value::Object{{Circle, circle}}));
  Restart();
  auto invitations = anna(GetApiCircleInvitations);
  EXPECT_TRUE(std::ranges::any_of(invitations, [&](auto& from) { return from->CircleCode == Circle; }));
}

TEST_F(SavedGameTest, APlayerIsOnOneDeviceAndStaysThereOverARestart) {
  // Both sign in with the same device name, and the second takes the account over from the first.
  Client anna(*this, "anna"), tablet(*this, "anna");
  auto status = [](Client& client) { return client(GetApiDataMaster), client.response.StatusCode; };
  for (int run = 0; run < 2; ++run) {
    EXPECT_EQ(status(anna), 403) << "somebody else plays with her account";
    EXPECT_EQ(status(tablet), 200);
    Restart();
  }
}

TEST_F(GameTest, AWonBattleOpensTheNextStepAndRaisesTheRank) {
  Client anna(*this, "anna");
  StartBattlePayload battle{.UPartyId = Held<Party>(anna).front()->Id, .MQuestId = FirstQuest};
  // This first try has to be refused. The same payload goes through below, once the episode has
  // been read.
  anna(PostApiBattleStart, battle);
  EXPECT_THAT(anna.faults, SizeIs(1)) << "the episode before it was not read";
  anna(PostApiEpisodesReadPost.Second, MainQuestMap, FirstEpisode);
  auto points = Held<User>(anna).front()->RankPoint;
  auto result = anna(PostApiBattleStart, battle);

  // The outcome is told as the last event of the battle.
  auto* end = result->Events.back().As<BattleEndedEvent>();
  ASSERT_TRUE(end);
  EXPECT_EQ(end->Outcome, BattleOutcome::Victory);
  EXPECT_TRUE(result->BattleResult->IsWin);
  auto place = server->TheWorld().With<&LocationNodeMaster::QuestMasterId>(FirstQuest);
  // Winning moves the cleared sequence to exactly the place of this quest on the map.
  EXPECT_EQ(anna.Changed<Location>()->ClearedSequence, place->Sequence);
  EXPECT_GT(anna.Changed<User>()->RankPoint, points);
}

TEST_F(GameTest, TheFirstContestIsFoughtByLentStudentsWhoShowASpecialSkillInTheSecondTurn) {
  constexpr i64 FirstContest = 1000, Unwinnable = 6005;
  Client anna(*this, "anna");
  auto party = Held<Party>(anna).front()->Id;
  // Repeated 20 times, so that one lucky course of the battle is not enough to pass.
  for (int again = 0; again < 20; ++again) {
    auto result = anna(PostApiDebugRetryBattle, {.UPartyId = party, .MQuestId = FirstContest});
    ASSERT_TRUE(result->BattleResult->IsWin);
    int turn = 0, special = 0;
    const PawnsAreTargetedEvent* first{};
    for (auto& event : result->Events) {
      if (event.As<TurnStartedEvent>()) ++turn;
      auto* skill = event.As<PawnsAreTargetedEvent>();
      // Takes the first skill whose actor has less AP than its maximum. Skills of pawns with full
      // AP are passed over.
      if (skill && !first && skill->TargetedBy->Status->CurrentAp < skill->TargetedBy->Status->MaxAp) first = skill;
      // Keeps the turn of the first special skill only. Turns count from 1 here, because the start
      // of a turn is seen before what happens in it.
      if (skill && skill->ShowExtraSkillVfx && !special) special = turn;
    }
    // The pawns are described in the very first event. Later ones name them by id, and the search
    // leads from the actor back to its asset.
    auto& pawns = result->Events.front().As<MasterDataUpdatedEvent>()->MasterData->Pawns;
    auto leader = std::ranges::find(pawns, first->TargetedBy->Id->Value, [](auto& pawn) { return pawn->Id->Value; });
    EXPECT_EQ((*leader)->AssetId, "100201");
    EXPECT_EQ(special, 2);
  }
  EXPECT_FALSE(anna(PostApiDebugRetryBattle, {.UPartyId = party, .MQuestId = Unwinnable})->BattleResult->IsWin);
}

TEST_F(GameTest, AWayLeadsThroughTheMaze) {
  Client anna(*this, "anna");
  auto party = server->FindPlayer(anna.userCode)->With<&Party::Type>(static_cast<i64>(PartyTypes::Maze));
  auto state = anna(PostApiMazeStart, 1, {.PartyId = party->Id, .LevelNumber = 1});
  // Fifty steps bound the walk. A run that has not come to the results by then fails at the
  // assertion after the loop.
  for (int i = 0; i < 50 && state->Phase != MazePhases::SearchResults; ++i) {
    bool isChoice = state->Phase == MazePhases::RouteSelection || state->Phase == MazePhases::RelicSelection;
    // Choices are answered with option 1, and at anything else the party just goes on.
    SendCommandPayload next{isChoice ? IMazeCommand(SelectOptionCommand{1}) : GoNextCommand{}};
    state = anna(PostApiMazeCommand, 1, next);
    auto* battle = state->PhaseData.As<BattlePhaseData>();
    auto* rules = battle ? battle->Events.front().As<MasterDataUpdatedEvent>() : nullptr;
    if (rules) EXPECT_FALSE(Has(rules->MasterData->Features, BattleFeatures::CanSkip)) << "nobody has been here before";
  }
  auto* results = state->PhaseData.As<SearchResultsPhaseData>();
  ASSERT_TRUE(results);
  // Both endings are accepted: with a new record the level is kept as cleared, without one nothing
  // is.
  EXPECT_EQ(Held<Maze>(anna).front()->MaxClearedLevelMasterId,
            results->IsNewRecord ? opt<i64>(state->MazeLevelMasterId) : opt<i64>());
  // One more step leaves the results, and only then are upgrades chosen.
  anna(PostApiMazeCommand, 1, {GoNextCommand{}});
  state =
      anna(PostApiMazeCommand, 1, {SelectUpgradesCommand{.Options = {UpgradeOption{.OptionId = 101, .Amount = 1}}}});
  EXPECT_EQ(Held<TypeEquipment>(anna).front()->Level, 2);
}

TEST_F(GameTest, PlayersMeetAndKeepTheirOwn) {
  Client anna(*this, "anna"), ben(*this, "ben");
  auto character = Held<Character>(anna).front();
  anna(PostApiCharacterLevelup, character->Id, {}, 5);
  EXPECT_EQ(anna.Changed<Character>()->Level, 5);
  EXPECT_EQ(Held<Character>(ben).front()->Level, 1);

  // New players already have requests waiting, so the next one is counted from here and not from
  // zero.
  auto asked = ben(GetApiFriendsReceivedRequests).size();
  anna(PostApiFriendsSendRequest, ben.userCode);
  EXPECT_THAT(ben(GetApiFriendsReceivedRequests), SizeIs(asked + 1));
  ben(PostApiFriendsAcceptRequest, {{anna.userCode}});
  ASSERT_THAT(anna(GetApiFriends), SizeIs(1));
  EXPECT_EQ(anna(GetApiFriends).front()->UserCode, ben.userCode);
}

TEST_F(GameTest, ADeviceSignsInWithoutAStore) {
  Client anna(*this, "anna");
  anna.token = "";
  anna(GetApiDataUser);
  EXPECT_EQ(anna.response.StatusCode, 401);
  // Another device name leads to another account, whose token works at once.
  auto signedIn = anna(PostApiDebugGetToken, "tablet");
  EXPECT_NE(signedIn->UserCode, anna.userCode);
  anna.token = signedIn->Token;
  EXPECT_FALSE(anna(GetApiDataUser).empty());
}

TEST_F(GameTest, WhoLeavesACircleWaitsForADay) {
  server->Set().secondsAhead = 9 * 24 * 3600;  // nobody leaves during a circle battle
  Client anna(*this, "anna"), ben(*this, "ben");
  auto status = [](Client& client) { return client(GetApiCircleCurrentStatus)->Status; };
  CirclePayload circle{.Name = PlayerText("朝練"),
                       .JoinType = CircleJoinTypes::FreeEntry,
                       .CircleThumbnailFrameMasterId = 1,
                       .CircleThumbnailIconMasterId = 1};
  auto code = anna(PostApiCircleCreate, circle)->CircleCode;
  EXPECT_EQ(ben(PostApiCircleJoinRequest, code)->Status, CircleJoinRequestResultStatuses::Joined);
  anna(PostApiDebugCircleAddPoint, opt<i32>(1000));
  ben(PostApiCircleSetSupportCharacters, {.AttackerCharacterId = Held<Character>(ben).front()->Id});
  // The day he joined and the three that pass now make the four days he is thanked for.
  server->Set().secondsAhead += 3 * 24 * 3600;  // he stays away
  // The newcomer is listed last, so back() has to be Ben.
  anna(PostApiCircleExpulsion, {{*anna(GetApiCircleMembers).back()->CircleMemberId}});
  EXPECT_EQ(status(ben), CircleCurrentStatuses::Expelled);
  EXPECT_THAT(Held<Inbox>(ben), Not(IsEmpty())) << "what the circle had earned while he was there";
  constexpr i64 Medal = 21003;
  constexpr i32 ThanksOfFourDays = 20;
  auto thanks = [](auto& sent) { return *sent.ThingId == Medal && *sent.Quantity == ThanksOfFourDays; };
  EXPECT_THAT(server->FindPlayer(ben.userCode)->Where<Inbox>(thanks), SizeIs(1));
  // Asking for recommendations is what clears the expulsion. After it he may join again at once,
  // whereas leaving by himself puts him in the waiting period, where the same request gives an
  // Error.
  ben(GetApiCircleRecommendations);
  EXPECT_EQ(status(ben), CircleCurrentStatuses::None) << "who looks for another circle has been told";
  EXPECT_EQ(ben(PostApiCircleJoinRequest, code)->Status, CircleJoinRequestResultStatuses::Joined);
  ben(PostApiCircleLeave);
  EXPECT_EQ(status(ben), CircleCurrentStatuses::WaitingPeriod);
  EXPECT_EQ(ben(PostApiCircleJoinRequest, code)->Status, CircleJoinRequestResultStatuses::Error);
}

TEST_F(GameTest, CodesCannotBeGuessed) {
  Client anna(*this, "anna");
  // Five wrong codes still get an ordinary answer, and after the fifth the lock is set. From then
  // on a code is met with a fault in place of a status.
  for (int i = 0; i < 5; ++i)
    EXPECT_EQ(anna(PostApiSerialCodeUse, "SESAM")->Status, SerialCodeUseResultStatuses::InvalidCode);
  EXPECT_TRUE(anna.Changed<SerialCodeStatus>()->LockedAt);
  anna(PostApiSerialCodeUse, "AOBA-101");
  EXPECT_THAT(anna.faults, SizeIs(1));
}
