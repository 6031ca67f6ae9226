#include "game_ui/quest_preparation/quest_preparation.h"

#include "api/connection/adjusted_time.h"
#include "api/endpoints/character.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "base/text_format.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/services/location_service.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

struct QuestWalk : Walk {
  i64 Of(PartyTypes type) {
    auto parties = server->NewestPlayer()->All<Party>();
    return (*std::ranges::find_if(parties, [&](auto& party) { return party->Type == type; }))->Id;
  }
  /// The first that is open to the player, with or without students of its own.
  i64 OpenQuest(bool lends) {
    auto& locations = Get<ILocationService>();
    return game->Services()
        .Get<IMemoryDB>()
        .QuestsMaster
        .First(
            [&](auto& quest) { return bool(quest.TrialPartyMasterId) == lends && locations.CanAccessQuest(quest.Id); })
        ->Id;
  }
  /// Stands before a battle: the first that is open, with the party of the main quests, unless others are given.
  void Prepare(QuestPreparationArgs args = {}) {
    if (!args.QuestMasterId) args.QuestMasterId = OpenQuest(false);
    if (!args.PartyId) args.PartyId = Of(PartyTypes::MainQuest);
    MoveTo(Navigator(), std::move(args)).Forget();
    Await("sortieButton");
    engine.Pass(2);
  }
  /// The server's day; the client hears of it with the next answer.
  void EndDay() {
    auto& time = Get<IAdjustedTime>();
    auto left = time.NextDailyResetTime() - time.Now();
    server->Set().secondsAhead += std::chrono::duration_cast<std::chrono::seconds>(left).count() + 2;
  }
  std::vector<i64> Students(i64 party) {
    std::vector<i64> students;
    for (auto& place : server->NewestPlayer()->AllWith<&PartyCharacter::PartyId>(party))
      students.push_back(*place->CharacterId);
    return students;
  }
};

TEST_F(QuestWalk, ThePartyIsChangedInPlaceAndGoesToBattle) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest);
  auto before = Students(party);
  Prepare();
  Picture("quest_preparation");
  EXPECT_EQ(Hand::Drag("party/slot", {188, 0}), "");
  Tap("party/slot#3");  // sooner than the server can answer
  Await("decisionButton");
  engine.Pass(1);
  Tap("decisionButton");
  Await("sortieButton");
  std::swap(before[0], before[1]);
  EXPECT_EQ(Students(party), before);

  for (auto* slot : {"party/slot#3", "memories/slot#1"}) {  // each leads to the page where it is filled, and back
    Tap(slot);
    Await("decisionButton");
    engine.Pass(1);
    Tap("decisionButton");
    Await("sortieButton");
    engine.Pass(1);
  }

  Tap("autoButton");
  Await("guideBalanceHole");
  engine.Pass(0.5);
  Tap("guideBalanceHole");
  engine.Pass(2);
  Picture("quest_preparation_auto");
  Tap("sortieButton");
  double spoken = 0;
  for (int i = 0; i < 200 && IsSeen("sortieButton"); ++i) {
    engine.Pass(0.1);
    spoken += Get<IAudioManager>().IsVoicePlaying() ? 0.1 : 0;
  }
  EXPECT_FALSE(IsSeen("sortieButton"));
  for (int i = 0; i < 30; ++i) {
    engine.Pass(0.1);
    spoken += Get<IAudioManager>().IsVoicePlaying() ? 0.1 : 0;
  }
  EXPECT_GT(spoken, 1) << "who sets out finishes what she says";
  Picture("quest_sortie");
}

/// Each change of a party goes out with those before it, also when one of them was lost on its way.
TEST_F(QuestWalk, AChangeThatIsLostTakesNoOtherWithIt) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest);
  auto students = Students(party);
  Prepare();
  line.Delay = 2;
  server->Set().callsUntilDrop = 0;
  for (auto* slot : {"party/slot#0", "party/slot#1"}) {
    EXPECT_EQ(Hand::Drag(slot, {188, 0}), "");
    engine.Pass(0.5);
  }
  for (auto* told : {"emergency/CancelButton", "system/CancelButton"}) Tap(told);
  engine.Pass(5);
  line.Delay = 0.1;
  EXPECT_EQ(Hand::Drag("party/slot#3", {188, 0}), "");
  engine.Pass(1);
  for (int place : {0, 1, 3}) std::swap(students[place], students[place + 1]);
  EXPECT_EQ(Students(party), students);
}

/// Whatever has become of a change, the page shows who would fight.
TEST_F(QuestWalk, APartyThatWasTakenOverByHalvesIsShownAsItIs) {
  GoHome();
  auto party = Of(PartyTypes::MainQuest);
  Prepare();
  EXPECT_EQ(Hand::Drag("party/slot", {188, 0}), "");
  engine.Pass(1);
  EXPECT_NE(Students(party), Students(Of(PartyTypes::General)));
  Tap("listButton");
  Tap("LoadPartyButton");
  Await("PartyLoadConfirmationWindow/OkButton");
  engine.Pass(1);
  server->Set().callsUntilDrop = 1;  // the students are written, and the memories not
  Tap("PartyLoadConfirmationWindow/OkButton");
  for (auto* told : {"emergency/CancelButton", "system/CancelButton", "OrganizationListWindow/CancelButton"}) Tap(told);
  engine.Pass(1);
  auto students = Students(party);
  EXPECT_EQ(students, Students(Of(PartyTypes::General)));
  EXPECT_EQ(Hand::Drag("party/slot", {188, 0}), "");
  engine.Pass(1);
  std::swap(students[0], students[1]);
  EXPECT_EQ(Students(party), students) << "the page had other students";
}

TEST_F(QuestWalk, PartiesOfOthersThatCouldNotBeLoadedDoNotPassForNone) {
  GoHome();
  auto isOffered = [] { return !Hand::Find("clearPartyButton").Get("dimmed").AsBool(); };
  Prepare();
  EXPECT_TRUE(isOffered());
  Tap("party/slot#3");
  Await("decisionButton");
  line.Delay = 3;  // on the way back they are asked for once more
  Tap("decisionButton");
  Await("sortieButton");
  EXPECT_TRUE(isOffered()) << "after the way back";
  engine.Pass(3);
  line.Delay = 0.1;

  server->Set().dropConnections = true;
  Tap("clearPartyButton");
  for (auto* told : {"emergency/CancelButton", "system/CancelButton"}) Tap(told);
  engine.Pass(1);
  Picture("party_cleared_lost");
  EXPECT_TRUE(Hand::Find("OrganizationListWindow/list").Get("isLost").AsBool());
}

/// The player's rows tell whether the server has heard a call whose answer never came.
TEST_F(QuestWalk, NobodyFightsTwiceForALostAnswer) {
  GoHome();
  auto quest = OpenQuest(false);
  auto place = server->TheWorld().With<&LocationNodeMaster::QuestMasterId>(quest)->LocationMasterId;
  auto fought = [&] { return server->NewestPlayer()->For<&Location::LocationMasterId>(place)->DailyTryCount; };
  for (bool isHeard : {true, false}) {
    Prepare({.QuestMasterId = quest});
    auto before = fought();
    server->Set().losesAnswers = isHeard;
    server->Set().callsUntilDrop = 0;
    Tap("sortieButton");
    if (isHeard) Tap("system/CancelButton");
    Await(isHeard ? "screenOnButton" : "skipButton", 60);
    EXPECT_EQ(fought(), before + 1);
  }
}

/// Each day counts its tries anew, so that their number alone tells nothing.
TEST_F(QuestWalk, NobodyFightsTwiceForALostAnswerWhenTheDayEnds) {
  GoHome();
  auto quest = OpenQuest(false);
  auto place = server->TheWorld().With<&LocationNodeMaster::QuestMasterId>(quest)->LocationMasterId;
  auto fought = [&] { return server->NewestPlayer()->For<&Location::LocationMasterId>(place)->DailyTryCount; };
  auto setOut = [&] {
    server->Set().losesAnswers = true;
    server->Set().callsUntilDrop = 0;
    Tap("sortieButton");
  };
  Ask(PostApiBattleStart, StartBattlePayload{.UPartyId = Of(PartyTypes::MainQuest), .MQuestId = quest});
  Prepare({.QuestMasterId = quest});
  EndDay();
  setOut();
  Tap("system/CancelButton");
  Arrive(60);
  EXPECT_EQ(fought(), 1) << "on the new day";

  Prepare({.QuestMasterId = quest});
  line.Loses = [](auto& url) { return url.ends_with("/api/data/user"); };
  setOut();
  Await("emergency/OkButton");
  EXPECT_EQ(fought(), 2);
  line.Loses = nullptr;
  EndDay();
  Tap("emergency/OkButton");
  Await("system/OkButton");  // the title reads what has become of it
  EXPECT_EQ(fought(), 0) << "nor on the day after";
}

TEST_F(QuestWalk, WhoHasNoTriesLeftCanWaitForTheNextDay) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>());
  auto& db = Get<IMemoryDB>();
  auto node = db.LocationNodesMaster.First([&](auto& node) {
    return node.LocationMasterId->DailyTryCount && node.QuestMasterId && node.QuestMasterId->IsRepeatAllowed &&
           Get<ILocationService>().CanAccessQuest(i64(*node.QuestMasterId));
  });
  ASSERT_TRUE(node);
  auto quest = i64(*node->QuestMasterId), party = Of(PartyTypes::MainQuest);
  for (int tries = *node->LocationMasterId->DailyTryCount; tries > 0; --tries)
    Ask(PostApiBattleStart, StartBattlePayload{.UPartyId = party, .MQuestId = quest});
  Prepare({.QuestMasterId = quest});
  while (IsSeen("LevelUpWindow/button")) Tap("LevelUpWindow/button");
  auto none = TextOf("triesText");
  EndDay();
  Ask(GetApiFlashes);
  engine.Pass(3);
  EXPECT_NE(TextOf("triesText"), none);
  Tap("sortieButton");
  Await("skipButton", 60);
}

TEST_F(QuestWalk, WhoeverSetsOutDuringMaintenanceReadsOfIt) {
  GoHome();
  Prepare();
  server->Set().maintenance = true;
  Tap("sortieButton");
  Tap("OkButton");
  Await("xButton");
}

/// The server can close a feature while the player forms a party for it.
TEST_F(QuestWalk, AFeatureThatClosesBeforeTheBattleLeadsToTheHallOfQuests) {
  GoHome();
  Prepare({.MoveFrom = JumpTypes::Simulation});
  server->Set().closedFeatures = 1 << 4;
  Ask(GetApiFlashes);  // any answer tells it
  Tap("sortieButton");
  Await("TextModalWindow/OkButton");
  EXPECT_EQ(TextOf("TextModalWindow/OkButton"), "クエストTOPへ");
  Tap("TextModalWindow/OkButton");
  Await("QuestTop");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Those of the party and those of its enemies.
TEST_F(QuestWalk, TheIconsTellWhatThePlayerWantsToKnow) {
  GoHome();
  Prepare();
  Tap("topSwitchButton");
  Tap("bottomSwitchButton");
  engine.Pass(1);
  EXPECT_EQ(TextOf("topSwitchButton"), "ロール");
  EXPECT_EQ(TextOf("bottomSwitchButton"), "Lv");
  Picture("quest_preparation_roles");
  Tap("infoButton");
  Await("CharacterRoleTipsWindow");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(QuestWalk, AQuestLendsItsStudents) {
  GoHome();
  Prepare({.QuestMasterId = OpenQuest(true), .PartyId = Of(PartyTypes::EventQuest)});
  engine.Pass(2);
  Picture("quest_lent");

  // The window that tells more of her knows her to be as strong as her icon does.
  auto party = Get<IMemoryDB>().PartyCharacters.Naming(ref<Party>(Of(PartyTypes::EventQuest)));
  auto lent = party.First([](auto& place) { return bool(place.TrialPartyCharacterMasterId); });
  EXPECT_EQ(Hand::Press("party/slot#" + std::to_string(lent->Position - 1)), "");
  engine.Pass(1);
  Hand::Release();
  Await("CharacterDetailWindow/powerText");
  engine.Pass(1);
  Picture("quest_lent_detail");
  EXPECT_THAT(TextOf("CharacterDetailWindow/powerText"),
              testing::EndsWith(ToUiString((*lent->TrialPartyCharacterMasterId)->CombatPower)));
}

TEST_F(QuestWalk, WhoHasMadeRoomForAHelperReturnsWhenSheLeaves) {
  GoHome();
  auto party = Of(PartyTypes::EventQuest);
  Prepare({.PartyId = party});
  auto before = Students(party);
  Prepare({.QuestMasterId = OpenQuest(true), .PartyId = party});
  EXPECT_NE(Students(party), before);
  Prepare({.PartyId = party});
  EXPECT_EQ(Students(party), before);

  Prepare({.QuestMasterId = OpenQuest(true), .PartyId = party});
  auto team = Get<PartyStrength>().CharactersOf(party);
  auto hasLeft = *std::ranges::find_if(before, [&](auto id) {
    return !FindSlot(team, [&](auto& member) { return member.CharacterId == opt<i64>(id); });
  });
  auto& other = *std::ranges::find_if(team, [](auto& member) { return member && !member->IsTrial(); });
  other = Get<PartyStrength>().MemberOf(*Get<IMemoryDB>().Characters[hasLeft], {});
  EXPECT_TRUE(Await(Get<PartyWriter>().Characters(party, team)));
  Prepare({.PartyId = party});
  EXPECT_EQ(CountFilled(Get<PartyStrength>().CharactersOf(party)), CountFilled(team)) << "she stands elsewhere now";
}

TEST_F(QuestWalk, WhoeverComesTooLateStays) {
  GoHome();
  auto ended = Get<IAdjustedTime>().Now() - std::chrono::minutes(1);
  Prepare({.EndAt = ended});
  EXPECT_TRUE(Hand::Find("sortieButton").Get("dimmed").AsBool());
  Tap("sortieButton");
  engine.Pass(2);
  EXPECT_TRUE(IsSeen("sortieButton"));
}

TEST_F(QuestWalk, AClosedQuestLeadsBack) {
  GoHome();
  auto& locations = Get<ILocationService>();
  auto closed = Get<IMemoryDB>().QuestsMaster.First([&](auto& quest) { return !locations.CanAccessQuest(quest.Id); });
  MoveTo(Navigator(), QuestPreparationArgs{.QuestMasterId = closed->Id, .PartyId = Of(PartyTypes::MainQuest)}).Forget();
  engine.Pass(4);
  EXPECT_TRUE(IsSeen("screenOnButton"));
}

/// What they look at is loaded first, and then what they will fight with, and where.
TEST_F(QuestWalk, WhileThePartyIsChosenTheBattleIsLoaded) {
  GoHome();
  line.BytesPerSecond = 250'000;
  bool hasStarted = false;
  std::vector<std::string> late;
  line.Loses = [&](auto& url) {
    if (hasStarted && (url.contains("/SBM/") || url.contains("/BattleFields/"))) late.push_back(url);
    return false;
  };
  Prepare();
  engine.Pass(60);
  hasStarted = true;
  Tap("sortieButton");
  for (int i = 0; i < 300 && Hand::Tap("pauseButton") != ""; ++i) engine.Pass(0.1);
  EXPECT_THAT(late, testing::IsEmpty());
}
