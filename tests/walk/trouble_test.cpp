#include <QProcess>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/endpoints/account.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/loading.h"
#include "engine/files.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/title/title.h"
#include "platform/platform.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

// Whatever goes wrong, the player sees a way on.

TEST_F(Walk, AServerThatDoesNotAnswerIsAskedAgain) {
  HasAgreed();
  server->Set().dropConnections = true;
  Start();
  Await("emergency/OkButton", 200);
  Picture("no_server");
  // Lifted before the press, so that the repeated call gets through.
  server->Set().dropConnections = false;
  Tap("emergency/OkButton");
  Tap("startButton");
  Arrive();
}

TEST_F(Walk, ACallLostOnAnyStepOfTheWayIsSentAgain) {
  GoHome();  // the day's bonuses have been told
  for (int step = 0; step < 14; ++step) {
    // Two steps for every call, the odd one with losesAnswers: steps 6 and 7 both aim at call 3,
    // and the fourteen steps cover calls 0 to 6.
    int call = step / 2;
    Start();
    Await("startButton");
    server->Set().losesAnswers = step % 2 == 1;
    server->Set().callsUntilDrop = call;
    Tap("startButton");
    // Which window comes depends on the call that was lost, so each round presses whatever is
    // there. The result of the last press is dropped, since startButton may be covered or gone by
    // then.
    for (double passed = 0; passed < 30 && !IsSeen("screenOnButton"); passed += 0.5) {
      engine.Pass(0.5);
      if (IsSeen("emergency/OkButton")) {
        Tap("emergency/OkButton");
      } else if (IsSeen("system/OkButton")) {  // the bonuses come once: the title asks what has become of them
        Tap("system/OkButton");
      } else {
        (void)Hand::Tap("startButton");
      }
    }
    EXPECT_TRUE(IsSeen("screenOnButton")) << "without call " << call;
    // The count falls below zero once the call in question has been made. Without this check a
    // step whose call never happens would pass without having tried anything.
    EXPECT_LT(server->Set().callsUntilDrop, 0) << "it was never made";
  }
  EXPECT_THAT(errors, testing::Each(testing::Not(testing::HasSubstr("別の端末")))) << "nobody else has come";
}

/// The server had done what the player gave up on.
TEST_F(Walk, WhoeverGivesUpOnACallSeesLaterWhatItHasChanged) {
  GoHome();
  auto money = [&] { return Get<IMemoryDB>().Currencies.First()->Money; };
  auto before = money();
  server->Set().losesAnswers = true;
  // With 0 the very next call is hit, which is the one that gives the money.
  server->Set().callsUntilDrop = 0;
  auto lost = Get<IApiClient>()(PostApiDebugGiveMoney, 1000);
  Tap("emergency/CancelButton");
  Tap("system/CancelButton");
  EXPECT_EQ(money(), before);
  // Any call that is answered will do. Its arrival brings the rows up to date, so the 1000 show up
  // although their own answer was lost.
  Ask(GetApiFlashes);
  engine.Pass(2);
  EXPECT_EQ(money(), before + 1000);
}

TEST_F(Walk, TheWayHomeDoesNotWaitForTheChat) {
  HasAgreed();
  auto secondsToHome = [&] {
    Start();
    Tap("startButton");
    double seconds = 0;
    for (; seconds < 30 && !IsSeen("screenOnButton"); seconds += 0.1) engine.Pass(0.1);
    return seconds;
  };
  // The first run is not measured: it would be slower than the ones after it and spoil the
  // comparison.
  secondsToHome();  // everything has been fetched
  auto usual = secondsToHome();
  server->Set().hubIsClosed = true;
  EXPECT_NEAR(secondsToHome(), usual, 1);
}

TEST_F(Walk, TheTitleTellsWhenItCannotBeLoadedOnTheWayBack) {
  GoHome();
  auto& navigator = Navigator();
  server->Set().dropConnections = true;
  MoveToStartScene(navigator, nullptr).Forget();
  Await("TextModalWindow/CancelButton");
  engine.Pass(1);
  Picture("title_not_loaded");
  Tap("TextModalWindow/CancelButton");  // and again, since nothing has changed
  Await("TextModalWindow/CancelButton");
  // The first press tried again in vain, with connections still dropped. They come back only now,
  // so that the second press can succeed.
  server->Set().dropConnections = false;
  Tap("TextModalWindow/CancelButton");
  Tap("startButton");
  Arrive();
}

TEST_F(Walk, ARefusedSignInIsToldAndCanBeRepeated) {
  HasAgreed();
  server->Set().fault = "ただいま混み合っています。";
  Start();
  Await("startButton");
  auto isTold = [&] {
    engine.Pass(1.1);  // errors come a second apart
    return IsSeen("system/CancelButton");
  };
  for (int told = 0; told < 6 && isTold(); ++told) Tap("system/CancelButton");
  Tap("startButton");
  engine.Pass(3);
  Picture("refused");
  server->Set().fault.clear();
  // One press a round and then two seconds for what follows from it. If six rounds are not enough,
  // Arrive reports the failure.
  for (int told = 0; told < 6 && !IsSeen("screenOnButton"); ++told) {
    engine.Pass(2);
    for (auto* next : {"system/CancelButton", "CancelButton", "startButton"}) {  // an error lies over what failed
      if (!IsSeen(next)) continue;
      Tap(next);
      break;
    }
  }
  Arrive();
}

TEST_F(Walk, DefinitionsThatDoNotLoadAreToldAtTheTitleWhereThePlayerTriesAgain) {
  HasAgreed();
  // The rounds share one server, so each has to clear its trouble before the next begins.
  for (auto* trouble : {"nonsense", "empty", "refused", "lost"}) {
    SCOPED_TRACE(trouble);
    auto& set = server->Set();
    Start();
    engine.Pass(2);  // the title has its texts
    // The comparison goes through std::string because trouble is a const char*: two pointers would
    // be compared by address, not by text.
    if (trouble == std::string("nonsense")) set.definitions = "<html>";
    // A proper package that was merely never filled, unlike the text above, which is no package at
    // all.
    if (trouble == std::string("empty")) set.definitions = WriteMessagePack(one(MasterDataPackage()));
    if (trouble == std::string("refused")) set.fault = "ただいま混み合っています。";
    if (trouble == std::string("lost")) set.definitions = "lost";
    for (double passed = 0; passed < 20 && !IsSeen("startButton"); passed += 0.5) {
      engine.Pass(0.5);
      // Declining to ask again lets the loading end in failure, which is what the title has to
      // tell.
      if (IsSeen("emergency/CancelButton")) Tap("emergency/CancelButton");
    }
    Await("CancelButton");
    engine.Pass(2);
    Picture(std::string("definitions_") + trouble);
    EXPECT_TRUE(IsSeen("startButton"));
    // Clears both, whichever this round has set, before the player tries again.
    set.definitions = set.fault = "";
    for (int told = 0; told < 4 && IsSeen("CancelButton"); ++told) {
      Tap("CancelButton");
      engine.Pass(1.1);  // errors come a second apart
    }
    Tap("startButton");
    Arrive();
  }
}

TEST_F(Walk, ASignInDuringMaintenanceLeadsToItsScreen) {
  server->Set().signInsAreClosed = true;
  // The round without consent has to come first: what HasAgreed saves stays on the disk for the
  // next Start.
  for (bool hasAgreed : {false, true}) {  // who has, is signed in before the title is there
    if (hasAgreed) HasAgreed();
    Start();
    if (!hasAgreed) {
      for (auto* item : {"startButton", "termsTick", "privacyTick", "OkButton", "CancelButton"}) Tap(item);
    }
    Await("xButton");
    engine.Pass(3);
    EXPECT_TRUE(IsSeen("xButton"));
    EXPECT_FALSE(IsSeen("startButton"));
  }
}

TEST_F(Walk, ASignInOnAnotherDeviceLeadsBackToTheTitle) {
  HasAgreed();
  Start();
  Tap("startButton");
  Arrive();
  engine.Pass(2);
  // Stays in force until it is set back to 0 below, which has to happen before the player returns
  // to the title and signs in again.
  server->Set().refuseWith = 403;
  auto call = Get<IApiClient>()(PostApiInboxesCheck);
  Await("system/OkButton");
  engine.Pass(1);
  Picture("elsewhere");
  server->Set().refuseWith = 0;
  Tap("system/OkButton");
  Tap("startButton");
  Arrive();
}

TEST_F(Walk, ASignInThatEndsDuringTheBirthdayIsToldOnce) {
  HasAgreed();
  // Has to follow HasAgreed, which sets this same switch to true.
  server->Set().guidesAreSeen = false;
  Start();
  Tap("startButton");
  Await("BirthdayInputWindow");
  engine.Pass(1);
  EXPECT_EQ(Hand::Type("month", "12"), "");
  EXPECT_EQ(Hand::Type("day", "9"), "");
  server->Set().refuseWith = 403;
  Tap("BirthdayInputWindow/OkButton");
  Await("system/OkButton");
  // Kept short, so that a notice that came along with the window would still be standing there for
  // the check below.
  engine.Pass(0.3);
  Picture("birthday_elsewhere");
  EXPECT_FALSE(IsSeen("notices/center")) << TextOf("notices/center");
  server->Set().refuseWith = 0;
  Tap("system/OkButton");
  engine.Pass(3);
  Tap("startButton");
  // TellBirthday expects the server to hold month 0 until the second press, so it also shows that
  // the refused 12 and 9 were not stored.
  TellBirthday();
}

TEST_F(Walk, MaintenanceIsAnnouncedAndLeadsToItsOwnScreen) {
  HasAgreed();
  for (auto* until : {"", "Wed, 23 Dec 2026 00:05:00 GMT"}) {
    // Off while the title loads and on again only when startButton is there: it is the sign-in
    // that shall run into the maintenance.
    server->Set().maintenance = false;
    Start();
    Await("startButton");
    server->Set().maintenance = true;
    server->Set().maintenanceUntil = until;
    Tap("startButton");
    Await("OkButton");
    engine.Pass(1);
    Picture("maintenance_notice");
    Tap("OkButton");
    Await("xButton");
  }
  // After the loop, so the picture shows the round whose maintenance has an end time.
  engine.Pass(1);
  Picture("maintenance");
}

TEST_F(Walk, AFullDiskIsToldAndKeepsNobodyFromPlaying) {
  HasAgreed();
  LocalSettingsManager manager;
  auto settings = manager.Load();
  // Takes back what HasAgreed has just confirmed, so that the game asks about the download again.
  settings->AssetDownload.IsBulkAssetDownloadConfirmed = false;
  manager.Save(settings);
  // A plain file where a folder is needed makes every write below it fail. This gives the trouble
  // of a full disk without filling one.
  Files::Write(Files::CacheFolder() + "/bundles", "in the way of the folder");
  Start();
  Tap("startButton");
  Tap("OkButton");
  engine.Pass(2);
  Tap("OkButton");
  Await("CancelButton");
  engine.Pass(1);
  Picture("full_disk");
  Tap("CancelButton");
  Arrive();
}

TEST_F(Walk, ANewVersionIsAnnouncedUntilThePlayerHasReadIt) {
  HasAgreed();
  Start();
  Await("startButton");
  // Raised only after the title has come, so that the game learns of it from its next calls.
  server->Set().clientVersion = 200;
  Tap("startButton");
  // CloseWhatIsTold presses none of the announcement's own cancel button, so the announcement is
  // still there when the loop ends.
  for (int i = 0; i < 200 && !IsSeen("system/CancelButton"); ++i) CloseWhatIsTold();
  Await("system/CancelButton");
  engine.Pass(1);
  Picture("new_version");
}

/// Whoever enters another world is another player there, to whom nothing may come that still waited.
TEST_F(Walk, WhatWaitsDoesNotFollowIntoAnotherWorld) {
  GoHome();
  auto isNamed = [&] { return Get<IMemoryDB>().Users.First()->Name.Raw() == "りん"; };
  auto rename = [&] {
    // A callable instead of a call already made, so that it can be sent again later. It refers to
    // the client, which has to outlive it.
    auto send = [&api = Get<IApiClient>()] { return api(PostApiAccountUserProfile, {.Name = PlayerText("りん")}); };
    Get<RecordWrites>().Keep(Get<IToastComponent>(), "", send).Forget();
  };
  line.Loses = [](auto& url) { return url.ends_with("/user/profile"); };
  // Two changes in a row, while the line loses them. The count at the end allows one request of
  // this kind to have reached the server.
  rename();
  rename();
  Await("emergency/OkButton");
  EXPECT_TRUE(Await(Get<IPlatform>().LoginWorld(2)));
  Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
  // The line is whole again before the press. If the old change were still sent, it would now
  // arrive and be caught by the checks below.
  line.Loses = nullptr;
  Tap("emergency/OkButton");
  engine.Pass(8);
  // Loads the rows again, so that the name is judged by what the server holds in this world and
  // not by an older copy.
  Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
  EXPECT_FALSE(isNamed());
  EXPECT_EQ(Asked("/user/profile"), 1);
}

/// Nobody is signed in meanwhile, and the server would say that the day is over.
TEST_F(Walk, OnTheWayToTheTitleNothingIsAskedInThePlayersName) {
  GoHome();
  MoveToStartScene(Navigator()).Forget();
  Await("worldSelectButton");
  auto loads = Asked("/data/user");
  line.Delay = 3;
  MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
  // Two of the three seconds of delay: the old title has gone and the new one cannot be there yet.
  // The missed answer is reported into just this gap.
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("worldSelectButton"));
  Get<IConnectionManager>().OnAnswerMissed();
  Await("worldSelectButton", 60);
  EXPECT_EQ(Asked("/data/user"), loads);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Walk, WhatWasPressedLastLeadsNobodyFromTheTitleIntoTheGame) {
  GoHome();
  MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
  // No time passes between the two moves, so the second one is asked for while the first is still
  // under way.
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Await("startButton");
  engine.Pass(3);
  EXPECT_TRUE(IsSeen("startButton"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Walk, NewAssetsAreToldOnceTheyAreThere) {
  GoHome();
  CompositeDisposable owner;
  // Cuts the connection in the moment the new assets are noticed. They cannot be fetched then, and
  // for twenty seconds no window may open.
  Get<IConnectionManager>().OnNewAssetsAvailable.Subscribe(owner, [&](auto&) { server->Set().dropConnections = true; });
  server->Set().assetsVersion = "2";
  Ask(GetApiFlashes);
  engine.Pass(20);
  EXPECT_FALSE(HasWindow());
  server->Set().dropConnections = false;
  // Stretches the way to the title, so that two seconds after the press the walk can look at what
  // lies in between.
  line.Delay = 5;
  Tap("system/CancelButton");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("homeSettingsButton")) << "it would lead from the title into the game";
  Await("startButton", 60);
}

/// One feature can be closed while the rest of the game stays open: whoever is in it is led out, and nobody comes in.
TEST_F(Walk, AClosedFeatureSaysSoAndOpensAgain) {
  constexpr int TheGacha = 1;
  GoHome();
  auto close = [&](int features) {
    server->Set().closedFeatures = features;
    Ask(GetApiFlashes);  // any answer tells it
  };
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Await("guideRollHole");
  // Closed while the player is on the page: the next press there has to lead out. The second visit
  // below has to end before it begins, with home still on the screen.
  close(TheGacha);
  Tap("guideRollHole");
  Tap("TextModalWindow/OkButton");
  Await("screenOnButton");
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("screenOnButton"));
  close(0);
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Await("guideRollHole");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// They are renewed while the game goes on, so nobody waits for them.
TEST_F(Walk, NewDefinitionsThatAreLostOnTheirWayAskThePlayerNothing) {
  GoHome();
  // Set before the version changes, so that the first attempt to fetch the new definitions is
  // already lost.
  server->Set().definitions = "lost";
  server->Set().masterDataVersion = "2";
  Ask(GetApiFlashes);
  engine.Pass(3);
  EXPECT_FALSE(IsSeen("emergency/OkButton"));
}

/// The program itself, with the settings of a player and folders of its own.
struct ProgramWalk : Walk {
  QProcess program;

  /// Whether it comes as far as asking the server.
  bool Starts() {
    auto settings = Files::DataFolder() + "/settings.json";
    // The program reads this when it starts, so it has to be written before.
    Files::Write(settings, R"({"GamePlatform": 1})");
    auto folders = QProcessEnvironment::systemEnvironment();
    folders.insert("XDG_DATA_HOME", Files::DataFolder().c_str());
    folders.insert("XDG_CACHE_HOME", Files::CacheFolder().c_str());
    program.setProcessEnvironment(folders);
    program.start(GAME, {"--settings", settings.c_str(), "--server", server->EnvironmentUrl().c_str()});
    auto before = server->Requests().size();
    auto hasAsked = [&] { return server->Requests().size() > before; };
    // Each round waits up to 20 ms for the program to end and then steps the engine here, so that
    // the server can take requests. 1500 rounds make about 30 seconds at most; the loop ends early
    // with a request or with the end of the program.
    for (int i = 0; i < 1500 && !hasAsked() && !program.waitForFinished(20); ++i) engine.Step(0);
    program.kill();
    // Waits until the killed process is really gone, since the same QProcess may be started again
    // and its folders are removed after the test.
    program.waitForFinished();
    return hasAsked();
  }
};

TEST_F(ProgramWalk, TheGameStartsWhereNobodyCanReadItsLog) {
  int launcher[2];
  ASSERT_EQ(pipe(launcher), 0);
  // With the reading end closed, whatever is written to launcher[1] fails. Writing to /dev/full
  // fails too, as on a disk without room.
  close(launcher[0]);
  for (int log : {launcher[1], open("/dev/full", O_WRONLY)}) {
    // Runs in the child between fork and exec, so only the program's stderr is replaced and the
    // test keeps its own.
    program.setChildProcessModifier([log] { dup2(log, STDERR_FILENO); });
    EXPECT_TRUE(Starts()) << (log == launcher[1] ? "the launcher has closed" : "the disk is full");
    close(log);
  }
}

/// The driver ends the game where its index finds no room any more.
TEST_F(ProgramWalk, ADiskThatFillsUpLaterHasRoomForTheGraphicsDriver) {
  EXPECT_TRUE(Starts());
  struct stat index{};
  ASSERT_EQ(stat((Files::CacheFolder() + "/mesa_shader_cache/index").c_str(), &index), 0);
  // st_blocks counts units of 512 bytes whatever the file system uses. An index of 1048576 bytes
  // needs 2048 of them; a file with holes has fewer, and would need room later when they are
  // filled.
  constexpr int Block = 512;
  EXPECT_GT(index.st_size, 0);
  EXPECT_GE(index.st_blocks * Block, index.st_size);
}
