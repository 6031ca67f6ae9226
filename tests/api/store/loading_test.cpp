/*
 * Checks how definitions and a player's rows reach MemoryDB, and what becomes of them when answers
 * are late, lost, unreadable or overtaken. The fixture puts the connection manager, the client and
 * the store on a server that answers from a table of addresses. A test writes rows into that
 * table, starts a load or an announcement, and lets time go by with Pass or Finish. The server
 * picks the body of an answer when it is asked, so old rows can be on their way while the table
 * already holds newer ones. The ids in the store and the list of asked addresses then tell what
 * happened.
 */
#include "api/store/loading.h"

#include "api/endpoints/character.h"
#include "api/endpoints/quest.h"
#include "api/records/all.h"
#include "api/store/lost_answers.h"
#include "base/same.h"
#include "tests/api/connection/connection_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A server whose answers hang on their addresses.
struct LoadingTest : ConnectionTest {
  struct Server : IHttp {
    std::map<std::string, std::string> Files;
    std::vector<std::string> Asked;
    HttpHeaders Headers;  // of every answer of the game
    bool IsLost = false;
    std::string Loses;  // one address, whatever becomes of the others
    // Seconds until an answer comes. It is read once per request, as the wait begins, so a change
    // does not touch requests that are already waiting.
    double Takes = 1;
    Task<HttpResponse> Send(HttpRequest request) override {
      Asked.push_back(request.Url);
      // Taken before the wait: whoever changes Files while a request is under way does not change
      // its answer.
      auto file = Files.contains(request.Url) ? Files[request.Url] : "";
      co_await Delay(Takes);
      // Looked at after the wait, unlike the body, so a loss also hits requests that were sent
      // before it was switched on. The same holds for Headers.
      if (IsLost || request.Url == Loses) co_return HttpResponse{.State = HttpState::Error, .Error = "lost"};
      if (file.empty()) co_return HttpResponse{.StatusCode = 404, .Body = "no such file"};
      HttpResponse answer{.StatusCode = 200, .Headers = Headers, .Body = file};
      // The first character decides: the environment begins with a brace and is JSON, while
      // everything else, even "<html>", claims to be MessagePack and so fails in the reader.
      answer.Headers.emplace_back("content-type", file[0] == '{' ? "application/json" : "application/vnd.msgpack");
      co_return answer;
    }
  } server;
  // The order of these members counts, since the store is built from the connection and the client
  // from both.
  std::shared_ptr<IConnectionManager> connection =
      MakeKept<OndravaNetworkUtilizationManager>(build, server, tracker, clock, blocker);
  std::shared_ptr<MemoryDB> db = MakeKept<MemoryDB>(*connection);
  std::shared_ptr<ApiClient> client = MakeKept<ApiClient>(build, *connection, *db, tracker, errors);

  LoadingTest() {
    server.Files["http://game/env"] = R"({"Result": {"BackendUrl": "", "MasterDataUrl": "http://files"}})";
    Manifest("1");
    Package("1", {QuestMaster{.Id = 1}, MazeLevelMaster{.Id = 1}});
    PlayersRows({User{.Id = 1}});
    // Asks for the environment only, so a test starts with one address in Asked and no rows in the
    // store.
    Finish(db->Initialize(*client), 2);
  }

  template <class R>
  void Answers(std::string url, R result) {
    // An answer of the game is several MessagePack values in a row: the list of faults, here
    // empty, then the result, then three empty arrays (0x90 each).
    server.Files[url] = WriteMessagePack(list<one<Fault>>()) + WriteMessagePack(result) + "\x90\x90\x90";
  }
  void Manifest(text version) {
    Answers("/api/data/master", one(MasterDataManifest{.Uri = "/" + version, .SasToken = "?s", .Version = version}));
  }
  void Package(std::string version, list<IDataObject> rows) {
    server.Files["http://files/" + version + "?s"] = server.Files["http://files/" + version] =
        WriteMessagePack(one(MasterDataPackage{.MasterData = rows}));
  }
  void PlayersRows(list<IDataObject> rows) { Answers("/api/data/user", rows); }
  void Announce(std::string version) {
    connection->OnNewMasterDataAvailable({.Version = version, .Source = "/" + version});
  }
  template <class T>
  std::vector<i64> Ids(const MemoryTable<T>& table) {
    // The ids stand in the order of the table, which the tests compare too.
    std::vector<i64> ids;
    for (auto row : table) ids.push_back(row->Id);
    return ids;
  }
};

}  // namespace

TEST_F(LoadingTest, EachLoadReplacesTheRowsOfItsKind) {
  Finish(db->LoadMasterDataAsync(), 4);
  Finish(db->LoadUserDataAsync(), 2);
  // Quest 1 and maze level 1 are gone from the package now, and the player's rows bring a
  // definition of their own, quest 3.
  Package("1", {QuestMaster{.Id = 2}, RewardMaster{.Id = 7, .RewardPackageMasterId = 3}});
  PlayersRows({User{.Id = 2}, QuestMaster{.Id = 3}});
  Finish(db->LoadMasterDataAsync(), 4);
  // The server has user 2 by now, but loading definitions must leave the player's rows alone.
  EXPECT_THAT(Ids(db->Users), ElementsAre(1));
  Finish(db->LoadUserDataAsync(), 2);

  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(2, 3));
  EXPECT_THAT(Ids(db->Users), ElementsAre(2));
  EXPECT_THAT(Ids(db->MazeLevelsMaster), ElementsAre(1));  // belongs to neither kind

  Package("1", {QuestMaster{.Id = 4}});
  // Reward 7 is no longer in the package, so it must leave its group under package 3 as well as
  // the table.
  Finish(db->LoadMasterDataAsync(), 4);
  EXPECT_THAT(db->RewardsMaster.GetByRewardPackageMasterId[3], IsEmpty());
}

TEST_F(LoadingTest, AFailedLoadChangesNothing) {
  Finish(db->LoadMasterDataAsync(), 4);
  server.Files["http://files/1?s"] = "<html>";
  EXPECT_THROW(Finish(db->LoadMasterDataAsync(), 4), Error);
  // A readable refusal: one fault, then nil (0xC0) in place of the manifest. It throws
  // LoadRefused, whereas the unreadable file above throws Error. Quest 1 must outlast both.
  server.Files["/api/data/master"] = WriteMessagePack(list<one<Fault>>{Fault{"E"}}) + "\xC0\x90\x90\x90";
  EXPECT_THROW(Finish(db->LoadMasterDataAsync(), 4), LoadRefused);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(1));
}

TEST_F(LoadingTest, TheNewestAnnouncedDefinitionsWin) {
  int renewed = 0;
  db->OnNewMasterDataLoaded.Subscribe(owner, [&] { ++renewed; });
  Announce("1");  // the title has not loaded any yet
  Finish(db->LoadMasterDataAsync(), 4);
  server.Asked.clear();

  Package("2", {QuestMaster{.Id = 2}});
  Package("3", {QuestMaster{.Id = 3}});
  // Version 1 is already loaded and asks for nothing. Versions 2 and 3 are asked for once each,
  // although each is announced twice. Version 3 overtakes 2, so subscribers hear of one renewal
  // and not of two.
  for (auto version : {"1", "2", "2", "3", "3"}) Announce(version);
  Pass(3);
  EXPECT_THAT(server.Asked, ElementsAre("http://files/2", "http://files/3"));
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(3));
  EXPECT_EQ(renewed, 1);

  // One that fails is tried again when the server repeats itself.
  Announce("4");
  // There is no package 4 yet, so the server answers 404 and the rows of version 3 stay.
  Pass(3);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(3));
  Package("4", {QuestMaster{.Id = 4}});
  Announce("4");
  Pass(3);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(4));
}

TEST_F(LoadingTest, WhatALostAnswerHasChangedIsReadAnew) {
  connection->OnAnswerMissed();
  Pass(2);
  EXPECT_EQ(server.Asked.size(), 1u);  // nobody is in the game yet: that was the environment
  auto entering = db->LoadUserDataAsync();
  Pass(0.5);
  // The load under way took its body half a second ago, with user 1 alone. The items can therefore
  // come only from a second reading, which the missed answer must bring about once the first is
  // through.
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 10}, Item{.Id = 6}});
  connection->OnAnswerMissed();
  Finish(entering, 1);
  Pass(2);
  // Kept across the next reading to show that a row which comes again is changed in place: the
  // same object goes from stock 10 to 7. Item 6 does not come again and leaves the table.
  auto held = db->Items[5];
  EXPECT_EQ(held->Stock, 10);

  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 7}});
  connection->OnAnswerMissed();
  Pass(2);
  EXPECT_EQ(held->Stock, 7);
  EXPECT_EQ(held, db->Items[5]);
  EXPECT_THAT(Ids(db->Items), ElementsAre(5));

  // Nobody repeats a call on which the player has given up.
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 6}});
  connection->OnConnectionStateChanged = ConnectionState::NotConnected;
  // The server has stock 6, but while the state is NotConnected the rows are not read, so 7 stays.
  connection->OnServerException({});
  Pass(2);
  EXPECT_EQ(held->Stock, 7);
  server.IsLost = true;
  // The return of the connection sets off the reading that is still owed. As its answers are lost
  // too, it takes a second return, after IsLost has ended, to bring stock 6.
  connection->OnConnectionStateChanged = ConnectionState::Connected;
  Pass(15);  // it is lost again, and given up
  EXPECT_EQ(held->Stock, 7);
  server.IsLost = false;
  connection->OnConnectionStateChanged = ConnectionState::Connected;
  Pass(2);
  EXPECT_EQ(held->Stock, 6);
}

TEST_F(LoadingTest, RowsThatAreOnTheirWayWhenThePlayerLeavesBringNobodyBack) {
  auto loading = db->LoadUserDataAsync();
  Pass(0.5);
  // The end of the game cancels the load under way. A missed answer after that must not ask for
  // rows, as there is no player in the game to whom they would belong.
  SameGame::End();
  EXPECT_THROW(Finish(loading, 1), Cancelled);
  server.Asked.clear();
  connection->OnAnswerMissed();
  Pass(2);
  EXPECT_THAT(server.Asked, IsEmpty());
}

/// Somebody who plays on does not keep the rows from coming, nor do old rows undo what they have done.
TEST_F(LoadingTest, AnswersThatOvertakeAllRowsAreNewerThanThey) {
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 7}, Item{.Id = 6, .Stock = 1}, Item{.Id = 7}});
  auto loading = db->LoadUserDataAsync();
  Pass(0.5);
  // Comes half a second after the rows were asked for, so it is newer than they are. Item 5 keeps
  // stock 3 against the 7 on its way, and character 9 stays although the rows lack it. Item 7 is
  // not even in the store yet, but its deletion has to be remembered so that the load does not
  // bring it in. Item 6, which nobody touched, comes from the load.
  static_cast<IRecordStore&>(*db).Update({Item{.Id = 5, .Stock = 3}, Character{.Id = 9}},
                                         {DeletedDataObject{"Item", 7}});
  Finish(loading, 1);
  EXPECT_THAT(Ids(db->Items), ElementsAre(5, 6));
  EXPECT_EQ(db->Items[5]->Stock, 3);
  EXPECT_THAT(Ids(db->Characters), ElementsAre(9));

  // This load is asked for after the update, so its rows count in full: stock 2 replaces 3, and
  // character 9 goes.
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 2}});
  Finish(db->LoadUserDataAsync(), 2);
  EXPECT_EQ(db->Items[5]->Stock, 2);
  EXPECT_THAT(Ids(db->Characters), IsEmpty());
}

TEST_F(LoadingTest, OfTwoLoadsAtOnceTheLaterOneCounts) {
  server.Takes = 4;
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 1}});
  // Leaves with stock 1 and takes four seconds; the second leaves with stock 2 and takes one. The
  // older rows arrive last and must be dropped.
  auto first = db->LoadUserDataAsync();
  server.Takes = 1;
  PlayersRows({User{.Id = 1}, Item{.Id = 5, .Stock = 2}});
  auto second = db->LoadUserDataAsync();
  auto caughtUp = db->CaughtUp();
  EXPECT_FALSE(caughtUp.IsDone());
  Finish(second, 2);
  EXPECT_EQ(db->Items[5]->Stock, 2);
  Finish(first, 3);
  EXPECT_EQ(db->Items[5]->Stock, 2);
  EXPECT_TRUE(caughtUp.IsDone());
}

/// Neither about the call, nor about what it may have changed.
TEST_F(LoadingTest, NobodyIsAskedAboutWhatNobodyWaitsFor) {
  Finish(db->LoadUserDataAsync(), 2);
  int questions = 0;
  connection->OnRetry.Subscribe(owner, [&](auto&) { ++questions; });
  server.Asked.clear();
  server.IsLost = true;
  // No answer came, which Meanwhile reports by an empty result and not by an error or a question
  // to the player.
  EXPECT_FALSE(Finish(client->Meanwhile(PostApiLocationsViewChangeStage, 7), 2));
  connection->OnConnectionStateChanged = ConnectionState::Connected;
  Pass(2);
  server.IsLost = false;
  connection->OnConnectionStateChanged = ConnectionState::Connected;
  Pass(7);
  // The call itself is asked once and not repeated. The rows it may have changed are asked for
  // twice, because the first reading is lost as well.
  EXPECT_THAT(server.Asked, ElementsAre("/api/locations/7/viewChangeStage", "/api/data/user", "/api/data/user"));
  // The first address asked is the call's own, so this time the call gets an answer that can't be
  // read, and that must stay just as quiet.
  server.Files[server.Asked[0]] = "<html>";
  EXPECT_FALSE(Finish(client->Meanwhile(PostApiLocationsViewChangeStage, 7), 2));
  EXPECT_EQ(questions, 0);
  EXPECT_THAT(errors.Texts, IsEmpty());
}

TEST_F(LoadingTest, DefinitionsAmongThePlayersRowsOutliveAReload) {
  Finish(db->LoadMasterDataAsync(), 4);
  PlayersRows({User{.Id = 1}, QuestMaster{.Id = 9}});
  Finish(db->LoadUserDataAsync(), 2);
  // Quest 9 is not in the new package. It must still be there after the reload, next to quest 2.
  Package("2", {QuestMaster{.Id = 2}});
  Announce("2");
  Pass(4);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(2, 9));
  EXPECT_THAT(Ids(db->Users), ElementsAre(1));
}

/// Definitions that come with the player's rows are read together with them.
TEST_F(LoadingTest, OfAReloadAndALoadAtOnceTheLaterRowsCount) {
  Finish(db->LoadMasterDataAsync(), 4);
  auto stock = [this](i32 held) { PlayersRows({User{.Id = 1}, QuestMaster{.Id = 9}, Item{.Id = 5, .Stock = held}}); };
  stock(1);
  Finish(db->LoadUserDataAsync(), 2);
  Package("2", {QuestMaster{.Id = 2}});
  Package("3", {QuestMaster{.Id = 3}});

  Announce("2");
  server.Takes = 6;
  // Leaves with stock 1 and arrives after six seconds. The reload gets its file after one second,
  // then asks for the rows and has stock 2 after two. The slow answer is older than that and must
  // not undo it.
  auto slowLoad = db->LoadUserDataAsync();
  server.Takes = 1;
  stock(2);
  Pass(2.5);
  EXPECT_EQ(db->Items[5]->Stock, 2);
  Finish(slowLoad, 4);
  EXPECT_EQ(db->Items[5]->Stock, 2);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(2, 9));

  Announce("3");
  server.Takes = 6;
  Pass(1.5);  // the reload has asked for the rows
  server.Takes = 1;
  stock(3);
  // Now the reload is the slow one: its rows left with stock 2 and come about seven seconds after
  // the announcement, while this load brings stock 3 after two and a half. The reload's late rows
  // are dropped, yet its definitions count.
  Finish(db->LoadUserDataAsync(), 2);
  EXPECT_EQ(db->Items[5]->Stock, 3);
  Pass(8);
  EXPECT_EQ(db->Items[5]->Stock, 3);
  EXPECT_THAT(Ids(db->QuestsMaster), ElementsAre(3, 9));
}

/// Somebody who misses an answer meanwhile waits for them, and not for the next try.
TEST_F(LoadingTest, RowsThatCouldNotBeReadAreReadAtOnceWhenTheyAreMissedAgain) {
  Finish(db->LoadUserDataAsync(), 2);
  // The first reading fails on this body, so rows are still owed when the next answer is missed.
  server.Files["/api/data/user"] = "<html>";
  connection->OnAnswerMissed();
  Pass(2);
  PlayersRows({User{.Id = 1}, Item{.Id = 5}});
  connection->OnAnswerMissed();
  Finish(db->CaughtUp(), 2);
  EXPECT_THAT(Ids(db->Items), ElementsAre(5));
}

TEST_F(LoadingTest, WhatCountsEachTimeIsLookedAfterWhenItsAnswerIsLost) {
  Scope scope;
  scope.ExistingAs<IConnectionManager>(*connection);
  scope.ExistingAs<IMemoryDBOnEntry>(*db);
  scope.ExistingAs<IErrorHandler>(errors);
  scope.Single<LostAnswers>();
  // Only the start of the battle is lost. The rows can be read, and from them it can be judged
  // whether the call arrived.
  server.Loses = "/api/battle/start";
  bool isQuiet = true;
  // Sends the start through LostAnswers; `hasArrived` is what the check says when it is asked
  // whether the call took effect.
  auto fight = [&](bool hasArrived) {
    server.Asked.clear();
    errors = {};
    auto start = [&] {
      return isQuiet ? client->Meanwhile(PostApiBattleStart, {}) : (*client)(PostApiBattleStart, {});
    };
    return Finish(scope.Get<LostAnswers>().Send(start, [=] { return hasArrived; }), 8);
  };
  for (bool quietly : {true, false}) {
    isQuiet = quietly;
    EXPECT_TRUE(IsLost(fight(true)));
    // The call took effect, so it must not be sent again: one start, one reading of the rows, and
    // a result that says the answer is lost.
    EXPECT_THAT(server.Asked, ElementsAre("/api/battle/start", "/api/data/user"));
    EXPECT_THAT(errors.Texts, IsEmpty());
  }

  // The call had no effect, so it may be repeated: three tries in all, and then the player goes
  // back to the title.
  EXPECT_FALSE(IsLost(fight(false)));
  EXPECT_EQ(std::ranges::count(server.Asked, server.Loses), 3);
  EXPECT_EQ(errors.ReturnsToTitle, 1);

  // The lost start carries no headers. It is the reading of the rows after it that brings the news
  // of maintenance.
  server.Headers = {{"x-maintenance", "true"}};
  EXPECT_FALSE(IsLost(fight(true)));
  EXPECT_THAT(errors.Texts, IsEmpty()) << "maintenance has a page of its own";
}
