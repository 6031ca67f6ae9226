/*
 * Checks the store of records in memory: how an update changes tables and groups, how links are
 * followed both ways, what subscribers are told, and what the special lookups of some tables give.
 * Tests feed rows and deletions through Update and read the tables back, mostly as lists of ids,
 * since the order of the rows is part of what is promised. The fixture counts the updates that are
 * told and collects warnings from the log, so a test can also check that a bad row is reported and
 * a good one is not.
 */
#include "api/store/memory_db.h"

#include <random>

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "base/log.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

template <class R>
std::vector<i64> IdsOf(const R& rows) {
  std::vector<i64> ids;
  for (const auto& row : rows) ids.push_back(row->Id);
  return ids;
}

// Deletions name their table by the type's name as text, so a name may fit no table at all.
one<DeletedDataObject> Deleted(text type, i64 id) { return DeletedDataObject{.TypeName = type, .Id = id}; }

struct StoreTest : testing::Test {
  IMemoryDB db;
  int updates = 0;
  std::vector<std::string> logged;
  CompositeDisposable owner;
  StoreTest() {
    db.OnUpdated.Subscribe(owner, [this] { ++updates; });
    Log::SetSink([this](LogLevel level, std::string_view line) {
      if (level == LogLevel::Warning) logged.emplace_back(line);
    });
  }
  // The sink is shared by the whole program and holds this fixture, so it has to go before the
  // fixture does.
  ~StoreTest() override { Log::SetSink({}); }
};

}  // namespace

TEST_F(StoreTest, ARowKeepsItsPlaceAndItsIdentityWhenItChanges) {
  db.Update({ItemMaster{.Id = 5, .Name = "a"}, ItemMaster{.Id = 7}, ItemMaster{.Id = 9}});
  auto held = db.ItemsMaster[5];
  // The same id twice in one update: the later row wins. The row is changed in place, so `held`
  // sees "c" and the order of the table stays. Subscribers are told once per update, not once per
  // row.
  db.Update({ItemMaster{.Id = 5, .Name = "b"}, ItemMaster{.Id = 5, .Name = "c"}});
  EXPECT_EQ(held->Name, "c");
  EXPECT_EQ(held, db.ItemsMaster[5]);
  EXPECT_THAT(IdsOf(db.ItemsMaster), ElementsAre(5, 7, 9));
  EXPECT_EQ(updates, 2);
}

TEST_F(StoreTest, DeletionsComeFirstAndOnlyForRowsThatAreThere) {
  db.Update({ItemMaster{.Id = 5, .Name = "old"}, ItemMaster{.Id = 6}, Account{.Id = 5}});
  auto old = db.ItemsMaster[5];
  // Item 5 is deleted and present in the same update. As deletions go first, the new row is
  // another object at the end of the table, and `old` keeps its name. "account" differs from the
  // type's name in case and deletes nothing; unknown types, absent ids and null entries are passed
  // over.
  db.Update({ItemMaster{.Id = 5, .Name = "new"}, nullptr},
            {Deleted("ItemMaster", 5), Deleted("account", 5), Deleted("PartyCharacterX", 1), Deleted("ItemMaster", 99),
             nullptr});
  EXPECT_EQ(old->Name, "old");
  EXPECT_EQ(db.ItemsMaster[5]->Name, "new");
  EXPECT_THAT(IdsOf(db.ItemsMaster), ElementsAre(6, 5));
  EXPECT_TRUE(db.Accounts.Contains(5));

  db.Update({}, {Deleted("ItemMaster", 5)});
  EXPECT_FALSE(db.ItemsMaster[5]);
  // Reading through a row that isn't there gives the default value of the field and does not fail.
  EXPECT_EQ(db.ItemsMaster[5]->Name, "");
  EXPECT_EQ(updates, 2);  // a change that only deletes is not told
}

TEST_F(StoreTest, GroupsFollowTheirRows) {
  auto reward = [](i64 id, i64 package, i32 order) {
    return RewardMaster{.Id = id, .RewardPackageMasterId = package, .Order = order};
  };
  auto of = [&](i64 package) { return IdsOf(db.RewardsMaster.GetByRewardPackageMasterId[package]); };
  db.Update({reward(1, 10, 2), reward(2, 10, 1), reward(3, 10, 2), reward(4, 20, 1)});
  // A group is sorted by Order, and rows of equal Order keep their order in the table: reward 2
  // has Order 1, then 1 and 3 share Order 2.
  EXPECT_THAT(of(10), ElementsAre(2, 1, 3));

  auto before = db.RewardsMaster.GetByRewardPackageMasterId[10];
  // Reward 4 changes its group, 3 changes its Order, 5 is new and 2 goes. The table then reads 1,
  // 3, 4, 5, so the group has 3 and 5 with Order 1 before 1 and 4 with Order 2.
  db.Update({reward(4, 10, 2), reward(3, 10, 1), reward(5, 10, 1)}, {Deleted("RewardMaster", 2)});
  EXPECT_THAT(of(10), ElementsAre(3, 5, 1, 4));
  EXPECT_THAT(of(20), IsEmpty());
  // A group that was taken before the update stays as it was, with the deleted reward 2 in it.
  EXPECT_THAT(IdsOf(before), ElementsAre(2, 1, 3));
}

/// What is built again piece by piece must be what a fresh store would build.
TEST_F(StoreTest, GroupsAreTheSameHoweverTheirRowsCame) {
  // A fixed seed, so that a failure comes again in the same way.
  std::mt19937 random(7);
  // Gives 0 to `most` - 1.
  auto upTo = [&](int most) { return static_cast<i32>(random() % most); };
  auto same = [](auto& mine, auto& fresh) {
    // Keys 0 to 4 are those that upTo(5) can give, so no group goes unchecked.
    for (i64 key = 0; key < 5; ++key) {
      EXPECT_EQ(IdsOf(mine.GetByEpisodeMasterId[key]), IdsOf(fresh.GetByEpisodeMasterId[key]));
      EXPECT_EQ(IdsOf(mine.GetByLocationMasterId[key]), IdsOf(fresh.GetByLocationMasterId[key]));
    }
  };
  for (int change = 0; change < 200; ++change) {
    std::vector<IDataObject> present;
    std::vector<one<DeletedDataObject>> deleted;
    for (int i = upTo(6); i > 0; --i) {
      // Few ids, keys and places in the sequence, so that rows often meet, move between groups and
      // tie.
      LocationNodeMaster row{.Id = upTo(40), .LocationMasterId = upTo(5), .Sequence = upTo(3)};
      // About half the rows name no episode, so rows also enter and leave groups by gaining or
      // losing their key.
      if (upTo(2)) row.EpisodeMasterId = i64{upTo(5)};
      present.push_back(row);
    }
    for (int i = upTo(6); i > 0; --i) deleted.push_back(Deleted("LocationNodeMaster", upTo(40)));
    db.Update(present, deleted);

    std::vector<IDataObject> copies;
    // Copies, so that the two stores share no row. They are taken in the order of the table,
    // because that order settles ties within a group.
    for (auto row : db.LocationNodesMaster) copies.push_back(LocationNodeMaster(*row));
    IMemoryDB fresh;
    fresh.Update(copies);
    ASSERT_EQ(IdsOf(db.LocationNodesMaster), IdsOf(fresh.LocationNodesMaster));
    same(db.LocationNodesMaster, fresh.LocationNodesMaster);
  }
}

/// As every test of a rule does.
TEST(Store, LinksReadTheFirstOneThatThereIs) {
  // The second round shows that a store which is gone is no longer the first: links must then read
  // the new one.
  for (int i = 0; i < 2; ++i) {
    IMemoryDB db;
    db.Update({CharacterMaster{.Id = 1, .Name = "朝の制服"}, Character{.Id = 5, .CharacterMasterId = 1}});
    EXPECT_EQ(db.Characters[5]->CharacterMasterId->Name, "朝の制服");
    // Empty and younger, so it must not draw the links of the first store to itself.
    IMemoryDB second;
    EXPECT_EQ(db.Characters[5]->CharacterMasterId->Name, "朝の制服");
  }
}

TEST_F(StoreTest, LinksLeadBothWays) {
  // Character 3 and party 2 do not exist. A link may lead nowhere, and Find then gives nothing.
  db.Update({Party{.Id = 1, .Name = PlayerText("first")}, PartyCharacter{.Id = 11, .PartyId = 1, .CharacterId = 3},
             PartyCharacter{.Id = 12, .PartyId = 2}, PartyCharacter{.Id = 13, .PartyId = 1}});
  EXPECT_EQ(db.PartyCharacters[11]->PartyId->Name.Raw(), "first");
  EXPECT_FALSE(db.PartyCharacters[11]->CharacterId.Find());
  EXPECT_THAT(IdsOf(db.PartyCharacters.Naming(db.Parties[1])), ElementsAre(11, 13));
  // Row 12 moves to party 1 and row 11 goes, so the way back from a party has to follow changes of
  // the link.
  db.Update({PartyCharacter{.Id = 12, .PartyId = 1}}, {Deleted("PartyCharacter", 11)});
  EXPECT_THAT(IdsOf(db.PartyCharacters.Naming(db.Parties[1])), ElementsAre(12, 13));

  // Named in two fields, met once.
  db.Update({ItemMaster{.Id = 5}, CharacterLevelMaster{.Id = 1, .ItemMasterId1 = 5, .ItemMasterId2 = 5}});
  EXPECT_THAT(IdsOf(db.CharacterLevelsMaster.Naming(db.ItemsMaster[5])), ElementsAre(1));
}

TEST_F(StoreTest, WhoWalksThroughATableMayTakeItsTime) {
  std::vector<IDataObject> many;
  for (i64 id = 1; id <= 40; ++id) many.push_back(Party{.Id = id});
  db.Update(many);
  std::vector<i64> met;
  for (auto party : db.Parties) {
    met.push_back(party->Id);
    if (party->Id != 2) continue;
    std::vector<one<DeletedDataObject>> gone;
    for (i64 id = 3; id <= 39; ++id) gone.push_back(Deleted("Party", id));
    // While the walk stands at party 2, 37 of the 40 rows go. It must pass over them and still
    // reach party 40, neither ending early nor meeting a row twice.
    db.Update({}, gone);
  }
  EXPECT_THAT(met, ElementsAre(1, 2, 40));
  EXPECT_THAT(IdsOf(db.Parties), ElementsAre(1, 2, 40));
  EXPECT_TRUE(db.Parties.Contains(40));
}

TEST_F(StoreTest, ChangesAreToldForAllRowsOrForSome) {
  db.Update({Party{.Id = 1}, Party{.Id = 2}});
  std::vector<i64> all, some;
  db.Parties.OnChangedAsObservable().Subscribe(owner, [&](auto& row) { all.push_back(row->Id); });
  db.Parties.OnChangedAsObservable({db.Parties[2]}).Subscribe(owner, [&](auto& row) { some.push_back(row->Id); });
  // Party 3 is new and is told like a change, but the deletion of party 1 is told to nobody. The
  // second subscriber asked for party 2 alone.
  db.Update({Party{.Id = 2}, Party{.Id = 3}}, {Deleted("Party", 1)});
  EXPECT_THAT(all, ElementsAre(2, 3));
  EXPECT_THAT(some, ElementsAre(2));
}

TEST_F(StoreTest, TutorialsAreFoundByThePointAtWhichTheyBegin) {
  auto tutorial = [](i64 id, i32 stage, text effect) {
    return TutorialMaster{.Id = id, .StageType = TutorialStageTypes(stage), .EffectJson = effect};
  };
  db.Update({
      tutorial(1, 33, R"({"Performances":[{"PerformAt":"Home"},{"PerformAt":"Shop","OnTheWay":true}],"Order":2})"),
      tutorial(2, 1, R"({"performances":[{"performAt":"Home"},{"PerformAt":null}],"Conditions":[1,32,33],"Order":1})"),
      tutorial(3, 2, ""),
      tutorial(4, 2, std::nullopt),
      tutorial(5, 2, "null"),
      tutorial(6, 2, "{broken"),
  });
  auto home = db.TutorialsMaster.GetByPerformAt("Home");
  // Tutorial 2 comes before 1 because its Order is 1 and not 2. Its names begin with small letters
  // and are read all the same, and its null PerformAt is skipped.
  ASSERT_EQ(home.Candidates.size(), 2u);
  EXPECT_EQ(home.Candidates[0].Tutorial->Id, 2);
  // Conditions are packed as bits, number n at bit (n - 1) % 32 of word (n - 1) / 32. So 1 and 32
  // give the lowest and the highest bit of the first word, and 33 the lowest bit of the second.
  EXPECT_THAT(home.Candidates[0].Conditions, ElementsAre(static_cast<i32>(0x80000001), 1));
  EXPECT_THAT(home.Candidates[1].Conditions, IsEmpty());
  // The stages of the candidates in the same packing: stage 1 fills the first word, stage 33 the
  // second.
  EXPECT_THAT(home.Stages, ElementsAre(1, 1));
  // Tutorial 1 names the shop only with OnTheWay set, and that does not make it a candidate there.
  EXPECT_THAT(db.TutorialsMaster.GetByPerformAt("Shop").Candidates, IsEmpty());
  // Four tutorials share stage 2, and the first in the table is given.
  EXPECT_EQ(db.TutorialsMaster.GetByStageType[TutorialStageTypes(2)]->Id, 3);
  EXPECT_THAT(logged, ElementsAre(HasSubstr("TutorialMaster 6")));
}

TEST_F(StoreTest, SomeTablesAnswerMore) {
  auto chapter = [](i64 id, i32 order, opt<ref<EventMaster>> event) {
    return ChapterMaster{.Id = id, .Order = order, .EventMasterId = event};
  };
  // Without rows there is no level and no chapter to give, and the answer is 0.
  EXPECT_EQ(db.CharacterLevelsMaster.MinLevel(), 0);
  EXPECT_EQ(db.ChaptersMaster.FirstMainChapterMasterId(), 0);
  db.Update({
      chapter(50, 5, 1),
      chapter(10, 1, 1),
      chapter(30, 3, 1),
      chapter(40, 0, {}),
      chapter(41, 0, 2),
      EventMaster{.Id = 1, .Type = EventTypes::MainQuest},
      EventMaster{.Id = 2},
      MazeLevelMaster{.Id = 1, .MazeMasterId = 7, .LevelNumber = 3},
      MazeLevelMaster{.Id = 2, .MazeMasterId = 7, .LevelNumber = 1},
      LevelLinkLimitBreakMaster{.Id = 1, .Level = 3},
      LevelLinkLimitBreakMaster{.Id = 2, .Level = 2},
      CharacterTeamMaster{.Id = 1, .LogoAssetId = "logo"},
      CharacterTeamMaster{.Id = 2, .LogoAssetId = " ", .BackgroundAssetId = " "},
      ActuatorStatusMaster{.Id = 1, .ActuatorStatusGroupMasterId = 4, .Level = 2},
      ActuatorStatusMaster{.Id = 2, .ActuatorStatusGroupMasterId = 4, .Level = 1},
      ActuatorStatusMaster{.Id = 3, .ActuatorStatusGroupMasterId = 4, .Level = 1},
      HomeSoundtrackMaster{.Id = 1, .AssetId = "Song"},
      HomeSoundtrackMaster{.Id = 2, .AssetId = "song"},
  });
  // Only chapters of an event of type MainQuest count, sorted by Order: 10, 30, 50. Chapters 40
  // and 41 have the lowest Order but no event, or one of another type.
  EXPECT_EQ(db.ChaptersMaster.FirstMainChapterMasterId(), 10);
  EXPECT_EQ(db.ChaptersMaster.SecondMainChapterMasterId(), 30);
  EXPECT_EQ(db.MazeLevelsMaster.MinLevel(7), 1);
  EXPECT_EQ(db.MazeLevelsMaster.MaxLevel(7), 3);
  EXPECT_EQ(db.LevelLinkLimitBreaksMaster.MaxLevel(), 2);
  // Team 1 has no background and is left out of the table; a single space is enough for team 2 to
  // stay.
  EXPECT_THAT(IdsOf(db.CharacterTeamsMaster), ElementsAre(2));
  // Rows 2 and 3 both claim level 1 of group 4. The first one is kept and the other is reported in
  // the log.
  EXPECT_EQ(db.ActuatorStatusesMaster.GetByActuatorStatusGroupMasterId[4][1]->Id, 2);
  // Upper and lower case count, so "Song" is another sound.
  EXPECT_EQ(db.HomeSoundtracksMaster.GetByAssetId("song")->Id, 2);
  EXPECT_THAT(logged, ElementsAre(HasSubstr("ActuatorStatusMaster 3 repeats the Level")));
}
