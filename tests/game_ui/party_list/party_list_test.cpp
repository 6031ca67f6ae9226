/*
 * Checks the rules for listing, loading and saving parties, and how their strength and that of
 * enemies is added up. The records come from the fixture's database, and PartyStrength turns them
 * into slots for students or enemies. Statuses replaces the real calculation of power by the plain
 * level, so each expected sum can be worked out by hand. Places are counted from 1 in the records
 * but from 0 in the slots.
 */
#include "game_ui/party_list/party_list.h"

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/status_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;

namespace {

/// Everybody is as strong as their level.
struct Statuses : IStatusService {
  StatusCalculateResult Calculate(const StatusCalculateArgs::Character& character) const override {
    return {.CombatPower = character.Level};
  }
  StatusCalculateResult Calculate(const StatusCalculateArgs::Enemy& enemy) const override {
    return {.CombatPower = enemy.Level};
  }
};

/// The player has the students 1 (cute) and 2 (smart), and the memories 10 (twice) and 11.
struct PartyListTest : RulesTest {
  // PartyStrength is built from the services above it, so it has to remain the last of them.
  LevelLinkService levelLinks{db};
  Statuses statuses;
  PartyBuffService buffs{db};
  TestFunctions functions;
  PartyStrength strength{db, levelLinks, statuses, buffs};

  PartyListTest() {
    db.Update({CharacterMaster{.Id = 1, .Attribute = CharacterAttributes::Cute},
               CharacterMaster{.Id = 2, .Attribute = CharacterAttributes::Smart},
               CharacterMaster{.Id = 3, .Attribute = CharacterAttributes::Smart},
               Character{.Id = 101, .CharacterMasterId = 1, .Level = 70},
               Character{.Id = 102, .CharacterMasterId = 2, .Level = 20}, MemoryMaster{.Id = 10},
               MemoryMaster{.Id = 11}, Memory{.Id = 1000, .MMemoryId = 10}, Memory{.Id = 1001, .MMemoryId = 10},
               Memory{.Id = 1100, .MMemoryId = 11}});
  }
  // The index in the list becomes the place in the party. Only master ids are filled in, as for a
  // party of somebody else, so the code under test must find the player's own students itself. The
  // list must not be longer than the party has places.
  static ListedParty Of(std::vector<i64> masters) {
    ListedParty party;
    for (auto i = 0uz; i < masters.size(); ++i) party.Characters[i] = PartyMember{.CharacterMasterId = masters[i]};
    return party;
  }
};

}  // namespace

TEST_F(PartyListTest, APartyIsLoadedOnlyWhereItCanBe) {
  using enum CharacterAttributes;
  // The order of the checks matters as well. The last four cases all have a trial party, but its
  // refusal appears only when no other reason applies: students 1 and 2 fail because 1 is not
  // smart, and student 3 alone fails because the player doesn't have her. In the first case one
  // owned student is enough, even beside one who is missing.
  struct {
    std::vector<i64> Members;
    opt<CharacterAttributes> Specified;
    bool HasTrialParty;
    std::string Refusal;
  } cases[] = {
      {{1, 3}, {}, false, ""},
      {{2, 3}, Smart, false, ""},
      {{}, {}, true, "編成しているキャラクターがいません"},
      {{1, 2}, Smart, true, "属性不一致のため編成を呼び出せません"},
      {{3}, {}, true, "キャラクターを1体も所持していない為、編成を呼び出せません"},
      {{1}, {}, true, "出撃固定キャラクターがいる為、編成を呼び出せません"},
  };
  for (auto& expected : cases) {
    EXPECT_EQ(LoadRefusal(db, Of(expected.Members), expected.Specified, expected.HasTrialParty), expected.Refusal);
  }
}

TEST_F(PartyListTest, OthersPartiesBecomeThePlayersOwnStudentsAndMemories) {
  // Student 3 is not owned and leaves her place empty. Student 2 becomes character 102 and stays
  // in the second place instead of moving up.
  auto characters = OwnCharacters(db, Of({3, 2}).Characters);
  EXPECT_FALSE(characters[0]);
  EXPECT_EQ(characters[1]->CharacterId, opt<i64>(102));

  functions.Locked = {UnlockFunctionTypes::PartyMemory4};
  // Each memory can be used once. The third 10 finds no copy left after 1000 and 1001, the fourth
  // place is locked and so uses up nothing, and the fifth can therefore still have 1100. Nobody
  // owns a 12.
  auto memories = OwnMemories(db, {10, 10, 10, 11, 11, 12}, functions);
  EXPECT_THAT(memories, ElementsAre(1000, 1001, std::nullopt, std::nullopt, 1100, std::nullopt));
}

TEST_F(PartyListTest, LentStudentsAreNotSaved) {
  db.Update({Party{.Id = 5, .Name = PlayerText("<b>")}, TrialPartyCharacterMaster{.Id = 7, .CharacterMasterId = 3},
             PartyCharacter{.Id = 1, .PartyId = 5, .Position = 1, .TrialPartyCharacterMasterId = 7}});
  EXPECT_NE(SaveRefusal(PartyOf(strength, 5)), "");
  // With one student of the player's own the party can be saved. Position 6 becomes index 5, and
  // the place of the lent student is empty in what PartyOf returns.
  db.Update({PartyCharacter{.Id = 2, .PartyId = 5, .Position = 6, .CharacterId = 101}});
  auto party = PartyOf(strength, 5);
  EXPECT_EQ(SaveRefusal(party), "");
  EXPECT_EQ(party.Characters[5]->CharacterId, opt<i64>(101));
  EXPECT_FALSE(party.Characters[0]);
}

TEST_F(PartyListTest, QuestsSetTheLevelsOfAParty) {
  db.Update({Party{.Id = 5}, PartyCharacter{.Id = 1, .PartyId = 5, .Position = 1, .CharacterId = 101},
             PartyCharacter{.Id = 2, .PartyId = 5, .Position = 4, .CharacterId = 102}});
  // Statuses makes power equal to level, so the total must follow the levels after the rule was
  // applied, not those in the records.
  auto levels = [&](LevelRule rule) {
    auto slots = strength.CharactersOf(5, rule);
    EXPECT_EQ(PowerOf(slots), slots[0]->Level + slots[3]->Level);
    return std::pair(slots[0]->Level, slots[3]->Level);
  };
  EXPECT_EQ(levels({}), std::pair(70, 20));
  EXPECT_EQ(levels({.MaxCharacterLevel = 40}), std::pair(40, 20));
  // A fixed level goes before the maximum and also raises the weaker student: 70 and 20 both
  // become 30, although the maximum is 20. A maximum alone only lowers, so 40 turns 70 into 40 and
  // leaves 20 as it is.
  EXPECT_EQ(levels({.FixedLevel = 30, .MaxCharacterLevel = 20}), std::pair(30, 30));
}

TEST_F(PartyListTest, EnemiesAreSummedUp) {
  db.Update({EnemyMaster{.Id = 8}, EnemyMaster{.Id = 9},
             EnemyPartyMaster{.Id = 3, .Enemy1MasterId = 8, .Enemy4MasterId = 9, .Enemy4Level = 50},
             QuestMaster{.Id = 1, .EnemyPartyMasterId = 3}, QuestMaster{.Id = 2}});
  auto enemies = strength.EnemiesOf(1, {});
  // Enemy 8 has no level given and counts as level 1, so the sum is 1 + 50. The empty places
  // between the two add nothing and are left out of the ids.
  EXPECT_EQ(enemies->CombatPower, 51);
  EXPECT_THAT(enemies->EnemyMasterIds(), ElementsAre(8, 9));
  EXPECT_EQ(std::get<IconCharacterArgs>(enemies->Slots[3].Icon.MainArgs).FrameAssetId, "enemy_back");
  EXPECT_EQ(enemies->Slots[1].Icon.Type(), IconTypes::Empty);
  // A quest without an enemy party and no quest at all both give no enemies, rather than a party
  // with a strength of zero.
  EXPECT_FALSE(strength.EnemiesOf(2, {}));
  EXPECT_FALSE(strength.EnemiesOf({}, {}));
}

TEST_F(PartyListTest, IconsTellWhoStandsInTheWrongRow) {
  using enum CharacterPositionTypes;
  // Slots 0 to 2 are the front row and 3 to 5 the back row, so 2 and 3 test the border. An unknown
  // position is wrong in both rows.
  struct {
    CharacterPositionTypes Position;
    int Slot;
    bool IsWrong;
  } cases[] = {{Front, 2, false},     {Front, 3, true},      {Back, 0, true},    {Back, 5, false},
               {FrontBack, 0, false}, {FrontBack, 5, false}, {Unknown, 0, true}, {Unknown, 4, true}};
  for (auto& expected : cases) EXPECT_EQ(FightsInWrongRow(expected.Position, expected.Slot), expected.IsWrong);
}
