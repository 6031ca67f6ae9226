/*
 * Checks which bonuses a party line-up earns, which enemy leads a party or gives it its face, and
 * how an automatic party is chosen and placed. Tests write master rows into the in-memory store of
 * RulesTest, call the service or function and compare ids. Writing a row again under the same Id
 * replaces it, which some tests use to change the situation halfway.
 */
#include "api/records/party.h"

#include "api/records/character.h"
#include "api/records/quest.h"
#include "game_ui/services/auto_party_service.h"
#include "game_ui/services/boss.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/status_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

using enum CharacterAttributes;

struct PartyBuffTest : RulesTest {
  PartyBuffService service{db};
  PartyBuffTest() {
    // A character's id is its attribute.
    for (int attribute = 1; attribute <= 6; ++attribute) {
      db.Update({CharacterMaster{.Id = attribute, .Attribute = CharacterAttributes(attribute)}});
    }
    db.Update({EnemyMaster{.Id = 1, .Attribute = Clever}});
  }
  // The type's number is the bonus id, so further calls with one type hang more details on the
  // same bonus. The detail id doubles as the asset id by which tests recognise it.
  void Bonus(PartyBonusTypes type, i64 detail, std::vector<PartyBonusPatternMaster> patterns) {
    i64 bonus = i64(type);
    db.Update({PartyBonusMaster{.Id = bonus, .Type = type},
               PartyBonusDetailMaster{.Id = detail, .PartyBonusMasterId = bonus, .AssetId = std::to_string(detail)}});
    for (auto& pattern : patterns) {
      // The size is read anew for each pattern, since every update here adds a row; equal ids
      // would overwrite one another.
      pattern.Id = i64(db.PartyBonusPatternsMaster.size()) + 1;
      pattern.PartyBonusDetailMasterId = detail;
      db.Update({pattern});
    }
  }
  std::string Earned(std::vector<i64> members) { return service.Retrieve(members, false).AttributeOrTeamBuffAssetId; }
};

TEST_F(PartyBuffTest, TheLastBonusThatTheAttributesEarnCounts) {
  EXPECT_EQ(Earned({1, 1, 1}), "0");
  auto type = PartyBonusTypes::AttributeOrTeam;
  Bonus(type, 10, {{.AttributeOverlap = 3}});
  // Two patterns need two separate groups: {1, 2, 2, 1} has two pairs and earns 11, {1, 1, 2, 3}
  // has one and earns nothing.
  Bonus(type, 11, {{.AttributeOverlap = 2}, {.AttributeOverlap = 2}});
  Bonus(type, 12, {{.AttributeOverlap = 4}});
  Bonus(type, 13, {{.TeamOverlap = 1}});
  struct {
    std::vector<i64> Members;
    std::string Detail;
  } cases[] = {
      {{}, "0"},
      {{1, 1, 2, 3}, "0"},
      {{1, 1, 1}, "10"},
      {{1, 2, 2, 1}, "11"},
      {{1, 1, 5, 2, 2, 2}, "12"},  // the comical one joins the larger group
      {{5, 5, 5}, "10"},
      {{6, 6, 6, 6}, "0"},
  };
  // In {1, 1, 5, 2, 2, 2} the three twos count as 4 with the 5 and earn detail 12. Detail 13
  // stands last in the table, but none of the cases earns it.
  for (auto& expected : cases) EXPECT_EQ(Earned(expected.Members), expected.Detail);
}

TEST_F(PartyBuffTest, CleverMembersEarnAllBonusesUpToTheirNumber) {
  auto type = PartyBonusTypes::Clever;
  Bonus(type, 20, {{.CleverOverlap = 1}});
  Bonus(type, 21, {{.CleverOverlap = 2}});
  Bonus(type, 22, {{.CleverOverlap = 3}});
  auto retrieve = [&](std::vector<i64> members, bool isEnemy) {
    return service.Retrieve(members, isEnemy).CleverBuffDetailMasterIds;
  };
  EXPECT_THAT(retrieve({6, 6}, false), IsEmpty());  // without any bonus for attributes there are none for clever ones
  // Three members can't share an attribute nine times, so this bonus stays unearned; its mere
  // presence is enough for the clever ones.
  Bonus(PartyBonusTypes::AttributeOrTeam, 10, {{.AttributeOverlap = 9}});
  EXPECT_THAT(retrieve({6, 6, 4}, false), ElementsAre(20, 21));
  EXPECT_THAT(retrieve({1, 1, 1}, true), ElementsAre(20, 21, 22));
}

using BossTest = RulesTest;

TEST_F(BossTest, ABossLeadsWhateverElseItIs) {
  auto enemy = [&](i64 id, EnemyFlags flags) { db.Update({EnemyMaster{.Id = id, .EnemyFlags = flags}}); };
  enemy(1, EnemyFlags::Unbeatable);
  enemy(2, EnemyFlags::Boss | EnemyFlags::HpCarryOver);
  enemy(3, EnemyFlags::Boss);
  EnemyPartyMaster party{.Enemy2MasterId = 1, .Enemy4MasterId = 2, .Enemy5MasterId = 3};
  // Slot 2 comes first but holds no boss. The two functions part over HpCarryOver: the boss with
  // it leads, the plain one is the face.
  EXPECT_EQ(LeaderOf(party).Enemy->Id, 2);
  EXPECT_EQ(FaceOf(party).Enemy->Id, 3);
  party.Enemy4MasterId = party.Enemy5MasterId = {};
  EXPECT_EQ(LeaderOf(party).Enemy->Id, 1);
}

namespace {

/// An enemy's combat power is its level.
struct Statuses : IStatusService {
  StatusCalculateResult Calculate(const StatusCalculateArgs::Character&) const override { return {}; }
  StatusCalculateResult Calculate(const StatusCalculateArgs::Enemy& enemy) const override {
    return {.CombatPower = enemy.Level};
  }
};

}  // namespace

// One args object serves a whole test, so a quest or preferred ids set once hold for later calls
// of Party. statuses must precede service, which is built on it.
struct AutoPartyTest : RulesTest {
  Statuses statuses;
  AutoPartyService service{db, statuses};
  AutoPartyArgs args{.AutoPartyType = AutoPartySettingTypes::Balance};

  using Roles = CharacterRoleTypes;
  using Positions = CharacterPositionTypes;
  void Owns(i64 id, i32 power, Roles role, Positions position, CharacterAttributes attribute = Cute) {
    db.Update({CharacterMaster{.Id = id, .Attribute = attribute, .PositionType = position, .RoleType = role},
               Character{.Id = id, .CharacterMasterId = id, .CombatPower = power}});
  }
  // Takes at most three enemies, one for each entry of places. Their power is stored as the level,
  // which Statuses hands back as combat power. All ids are fixed, so a second call replaces the
  // first quest.
  void Quest(std::vector<std::pair<CharacterAttributes, i32>> enemies) {
    EnemyPartyMaster party{.Id = 1};
    std::pair<opt<ref<EnemyMaster>>*, opt<i32>*> places[] = {{&party.Enemy2MasterId, &party.Enemy2Level},
                                                             {&party.Enemy5MasterId, &party.Enemy5Level},
                                                             {&party.Enemy6MasterId, &party.Enemy6Level}};
    for (std::size_t i = 0; i < enemies.size(); ++i) {
      auto [attribute, power] = enemies[i];
      db.Update({EnemyMaster{.Id = i64(i) + 1, .Attribute = attribute}});
      *places[i].first = i64(i) + 1;
      *places[i].second = power;
    }
    db.Update({party, QuestMaster{.Id = 1, .EnemyPartyMasterId = 1, .TrialPartyMasterId = 1}});
    args.QuestMasterId = 1;
  }
  /// The characters by slot; lent ones are negative.
  std::vector<i64> Party() {
    std::vector<i64> ids;
    for (auto& slot : service.GenerateParty(args)) {
      ids.push_back(slot.Character ? slot.Character->Id : -slot.TrialPartyCharacterMaster->CharacterMasterId);
    }
    return ids;
  }
};

TEST_F(AutoPartyTest, RolesFillTheirRowsAndTheRestFollows) {
  for (i64 tank : {1, 2, 3}) Owns(tank, 100 - i32(tank), Roles::Tank, Positions::Front);
  for (i64 support : {4, 5}) Owns(support, 50 - i32(support), Roles::Support, Positions::Back);
  // Tank 1 and support 4, the strongest of their roles, take the middle slots 2 and 5; the weaker
  // ones stand beside them, and 0 marks the empty slot.
  EXPECT_THAT(Party(), ElementsAre(2, 1, 3, 0, 4, 5));
}

TEST_F(AutoPartyTest, TheSettingSaysWhichRolesAreWanted) {
  // One more of each role than any setting takes at once, the attackers being the strongest.
  i64 id = 0;
  for (auto role : {Roles::PhysicalAttacker, Roles::IntelligenceAttacker, Roles::PhysicalAttacker, Roles::Control,
                    Roles::Control, Roles::Support, Roles::Support, Roles::Tank, Roles::Tank, Roles::Tank}) {
    ++id;
    Owns(id, 100 - i32(id), role, Positions::FrontBack);
  }
  auto members = [&](AutoPartySettingTypes setting) {
    args.AutoPartyType = setting;
    auto ids = Party();
    std::ranges::sort(ids);
    return ids;
  };
  EXPECT_THAT(members(AutoPartySettingTypes::Attack), ElementsAre(0, 1, 2, 4, 6, 8));
  // Defense trades the second attacker for a second tank, 9. Attacker 3 stays out under all three
  // settings despite its 97, as roles count before power.
  EXPECT_THAT(members(AutoPartySettingTypes::Defense), ElementsAre(0, 1, 4, 6, 8, 9));
  EXPECT_THAT(members(AutoPartySettingTypes::Balance), ElementsAre(0, 1, 2, 4, 6, 8));
  args.PreferredCharacterMasterIds = {10, 7};
  EXPECT_THAT(members(AutoPartySettingTypes::Balance), ElementsAre(0, 1, 2, 4, 7, 10));
  args.AllowedAttribute = Smart;
  EXPECT_THAT(Party(), ElementsAre(0, 0, 0, 0, 0, 0));
}

TEST_F(AutoPartyTest, LentCharactersKeepTheirPlaces) {
  for (i64 id = 1; id <= 6; ++id) Owns(id, 100 - i32(id), Roles::Tank, Positions::Front);
  Quest({});
  db.Update({TrialPartyCharacterMaster{.Id = 1, .TrialPartyMasterId = 1, .Position = 2, .CharacterMasterId = 1},
             TrialPartyCharacterMaster{.Id = 2, .TrialPartyMasterId = 1, .Position = 6, .CharacterMasterId = 77},
             TrialPartyCharacterMaster{.Id = 3, .TrialPartyMasterId = 2, .Position = 1, .CharacterMasterId = 78}});
  // Owned character 1 is the strongest but has the same master as a lent one, so it stays out.
  // Both lent ones count towards the five members, which leaves room for 2, 3 and 4.
  EXPECT_THAT(Party(), ElementsAre(2, -1, 3, 4, 0, -77));
}

TEST_F(AutoPartyTest, StrongOnesAndThoseWhoBeatTheEnemiesComeFirst) {
  Owns(1, 960, Roles::Tank, Positions::Front, Aggressive);  // just not strong enough against 1500
  for (i64 id = 2; id <= 6; ++id) Owns(id, 960 + i32(id), Roles::Tank, Positions::Front, Cute);
  Quest({{Shy, 1000}, {Shy, 2000}});
  EXPECT_THAT(Party(), ElementsAre(5, 6, 4, 3, 0, 2));
  Owns(1, 961, Roles::Tank, Positions::Front, Aggressive);
  // One point more and character 1, who beats the Shy enemies, takes slot 2 ahead of 6 with 966; 2
  // with 962 drops out.
  EXPECT_THAT(Party(), ElementsAre(6, 1, 5, 4, 0, 3));

  // The enemies with the most power are answered by all who beat them, the others only where there is room.
  Owns(7, 970, Roles::Tank, Positions::Front, Smart);
  Quest({{Shy, 1000}, {Aggressive, 1200}, {Shy, 900}});
  // The two Shy enemies add up to 1900 against 1200, so character 1 with 961 still stands ahead of
  // 7 with 970.
  EXPECT_THAT(Party(), ElementsAre(7, 1, 6, 5, 0, 4));
}
