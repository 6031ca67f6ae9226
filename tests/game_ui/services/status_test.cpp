/*
 * Checks how the stats and combat power of characters and enemies are put together, and how
 * equipment, bonuses and gears feed into them. A character's values start from its master row and
 * its level's share, then gain affection, rarity, equipment, actuators and modules. The tests
 * write the rows, call the service and compare with sums worked out by hand. Rows with 9999 must
 * not count, so one wrongly included spoils the result at once.
 */
#include "api/records/character.h"
#include "api/records/maze.h"
#include "api/records/mining.h"
#include "api/records/module.h"
#include "api/records/quest.h"
#include "api/records/school.h"
#include "api/records/skill.h"
#include "game_ui/services/gear_custom_value_service.h"
#include "game_ui/services/level_bonus_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/services/type_equipment_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

// The order of the members matters: service is built from the three above it, so they must come
// first, and they also outlive it.
struct StatusTest : RulesTest {
  GearCustomValueService gears;
  TypeEquipmentService equipment{db};
  TestFunctions functions;
  StatusService service{db, gears, equipment, functions};
};

}  // namespace

/// At level 2 a character stands half way between its values; 3 is the last level that has a share.
struct CharacterStatusTest : StatusTest {
  StatusCalculateArgs::Character args{
      .CharacterMasterId = 1, .Level = 2, .AffectionLevel = 4, .CharacterRarity = CharacterRarities::Sr};

  CharacterStatusTest() {
    // The shares are out of level order and partly outside 0 to 1 on purpose. Level 1 has none, so
    // that the gap can be tested too.
    db.Update({
        CharacterMaster{.Id = 1,
                        .Type = CharacterTypes::Energy,
                        .Attribute = CharacterAttributes::Shy,
                        .ActionPoint = 3,
                        .PassivePoint = 2,
                        .MinHp = 100,
                        .MaxHp = 201,
                        .MinAttack = 10,
                        .MaxAttack = 20,
                        .MinDefence = 30,
                        .MaxDefence = 30,
                        .MinSpeed = 5,
                        .MaxSpeed = 8,
                        .MinCriticalRate = 0.05f,
                        .MaxCriticalRate = 0.15f,
                        .BonusHpPerLevel = 7,
                        .BonusAttackPerLevel = 1,
                        .BonusCriticalRatePerLevel = 0.01f},
        CharacterStatusLerpAmountMaster{.Id = 1, .Level = 3, .Amount = 1.3f},
        CharacterStatusLerpAmountMaster{.Id = 2, .Level = 2, .Amount = 0.5f},
        CharacterStatusLerpAmountMaster{.Id = 3, .Level = 0, .Amount = -0.2f},
    });
  }
  // Changes args for good, so whatever a test sets in it also holds for later calls.
  StatusCalculateResult At(i32 level) {
    args.Level = level;
    return service.Calculate(args);
  }
};

TEST_F(CharacterStatusTest, ValuesGoFromLowestToHighestAndThenByTheirBonus) {
  // At level 2 half of the way from 100 to 201 is 150.5, cut to 150; speed 6.5 becomes 6. Level 5
  // is two levels past the last share, so HP is 201 + 2 * 7 = 215 and the critical rate 15 + 2 =
  // 17. Rates come out as percentages: 0.05 is 5. Speed has no bonus per level and stays at 8.
  struct {
    i32 Level;
    i64 Hp, Attack, Speed;
    f32 CriticalRate;
  } cases[] = {
      {0, 100, 10, 5, 5},   // shares below 0 and above 1 count as those
      {1, 201, 20, 8, 15},  // no share of its own: that of the last level
      {2, 150, 15, 6, 10}, {3, 201, 20, 8, 15}, {5, 215, 22, 8, 17},
  };
  for (auto& expected : cases) {
    auto status = At(expected.Level);
    EXPECT_EQ(status.Hp, expected.Hp) << expected.Level;
    EXPECT_EQ(status.Attack, expected.Attack) << expected.Level;
    EXPECT_EQ(status.Speed, expected.Speed) << expected.Level;
    EXPECT_EQ(status.CriticalRate, expected.CriticalRate) << expected.Level;
  }
}

TEST_F(CharacterStatusTest, AffectionRarityEquipmentAndActuatorsAdd) {
  // Each source is matched in its own way: affection by type and level, rarity by character and
  // rarity, equipment by type, and actuators by type or attribute and by the level of the player's
  // own actuator. The rows with 9999 each miss on one of these points.
  db.Update({
      CharacterAffectionStatusMaster{.Id = 1,
                                     .Type = CharacterTypes::Energy,
                                     .AffectionLevel = 4,
                                     .AdditionalHp = 1,
                                     .AdditionalSpeed = 2,
                                     .AdditionalActionPoint = 1},
      CharacterRarityStatusMaster{.Id = 1,
                                  .CharacterMasterId = 1,
                                  .Rarity = CharacterRarities::Sr,
                                  .AdditionalPassivePoint = 1,
                                  .AdditionalHp = 10,
                                  .AdditionalDefence = 5,
                                  .AdditionalCriticalRate = 0.02f},
      CharacterRarityStatusMaster{
          .Id = 2, .CharacterMasterId = 2, .Rarity = CharacterRarities::Sr, .AdditionalHp = 9999},
      TypeEquipmentMaster{.Id = 1, .CharacterType = CharacterTypes::Energy},
      TypeEquipmentMaster{.Id = 2, .CharacterType = CharacterTypes::Agility},
      TypeEquipment{.Id = 1, .TypeEquipmentMasterId = 1, .Hp = 100, .Attack = 3},
      TypeEquipment{.Id = 2, .TypeEquipmentMasterId = 2, .Hp = 9999},
      ActuatorMaster{.Id = 1, .CharacterType = CharacterTypes::Energy, .ActuatorStatusGroupMasterId = 1},
      ActuatorMaster{.Id = 2, .CharacterAttribute = CharacterAttributes::Shy, .ActuatorStatusGroupMasterId = 2},
      Actuator{.Id = 1, .ActuatorMasterId = 1, .Level = 2},
      ActuatorStatusMaster{.Id = 1, .ActuatorStatusGroupMasterId = 1, .Level = 1, .Hp = 9999},
      ActuatorStatusMaster{.Id = 2, .ActuatorStatusGroupMasterId = 1, .Level = 2, .Hp = 1000, .Defence = 1},
      ActuatorStatusMaster{.Id = 3, .ActuatorStatusGroupMasterId = 2, .Level = 1, .Hp = 9999},  // the player has none
  });
  // The sums start from the level 2 values of the test above, 150, 15 and 6. The critical rate is
  // 10 and 2 more from the rarity's 0.02.
  auto status = At(2);
  EXPECT_EQ(status.Hp, 150 + 1 + 10 + 100 + 1000);
  EXPECT_EQ(status.Attack, 15 + 3);
  EXPECT_EQ(status.Defence, 30 + 5 + 1);
  EXPECT_EQ(status.Speed, 6 + 2);
  EXPECT_EQ(status.CriticalRate, 12);
  EXPECT_EQ(status.ActionPoint, 4);
  EXPECT_EQ(status.PassivePoint, 3);
  // Leaves out the actuators' 1000 and nothing else.
  args.IsActuatorStatusIgnored = true;
  EXPECT_EQ(At(2).Hp, 150 + 1 + 10 + 100);
}

TEST_F(CharacterStatusTest, ModulesAndTheirGearsRaiseWhatIsThere) {
  // The module is at tier 2 and level 3, which picks the second status row and two steps of
  // HpPerLevel: 40 + 2 * 5 = 50. That is added before HpRate applies, so (150 + 50) * 1.1 = 220.
  // The first gear keeps half of its 0.8, hence the 0.4 on attack; the second raises critical
  // damage and must leave attack alone.
  db.Update({
      ModuleMaster{.Id = 1},
      ModuleStatusMaster{.Id = 1, .ModuleMasterId = 1, .Tier = 1, .HpBase = 9999},
      ModuleStatusMaster{
          .Id = 2, .ModuleMasterId = 1, .Tier = 2, .HpBase = 40, .HpPerLevel = 5, .HpRate = 0.1f, .AttackBase = 9999},
      Module{.Id = 5, .ModuleMasterId = 1, .Tier = 2, .Level = 3},
      ModuleGear{.Id = 1, .ModuleId = 5, .ModuleGearEffectMasterId = 1, .ModuleGearItemMasterId = 1},
      ModuleGear{.Id = 2, .ModuleId = 5, .ModuleGearEffectMasterId = 2, .ModuleGearItemMasterId = 1},
      ModuleGearItemMaster{.Id = 1, .LossRate = 0.5f},
      ModuleGearEffectMaster{.Id = 1, .ModuleGearMasterId = 1, .EffectValue = 0.8f},
      ModuleGearEffectMaster{.Id = 2, .ModuleGearMasterId = 2, .EffectValue = 0.8f},
      ModuleGearMaster{.Id = 1, .EffectType = GearEffectTypes::AttackMultiplier},
      ModuleGearMaster{.Id = 2, .EffectType = GearEffectTypes::CriticalDamageMultiplier},
  });
  args.Modules = {db.Modules[5]};
  EXPECT_EQ(At(2).Hp, 220);     // 150 + 50, and a tenth more
  EXPECT_EQ(At(2).Attack, 21);  // 15, and four tenths more
  // Gears given in args replace the module's stored ones. Only the critical damage gear is left,
  // so attack falls back to 15.
  args.ModuleGears = {ModuleGear{.ModuleGearEffectMasterId = 2, .ModuleGearItemMasterId = 1}};
  EXPECT_EQ(At(2).Attack, 15);
  // While the function is locked the module counts for nothing, although args still holds it.
  functions.Locked = {UnlockFunctionTypes::Module};
  EXPECT_EQ(At(2).Hp, 150);
  functions.Locked.clear();
  args.Modules = {};
  EXPECT_EQ(At(2).Hp, 150);
}

TEST_F(StatusTest, TheCombatPowerOfCharactersIsCutOffBeforeTheirSkillsCount) {
  struct {
    i32 Hp, Attack, Defence, Speed, Skills;
    i64 CharacterPower, EnemyPower;
  } cases[] = {
      {1000, 200, 100, 50, 0, 1451, 1451},
      {1000, 200, 100, 50, 12, 1559, 1559},
      {12345, 2345, 1234, 123, 30, 17003, 17004},
  };
  // The share at level 1 has no amount, so the character stands at its lowest values, which match
  // the enemy's row.
  db.Update({CharacterStatusLerpAmountMaster{.Id = 1, .Level = 1}});
  // Both get the same stats and skill levels, the character through TotalSkillLevel and the enemy
  // through its skill row. Twelve skill levels add 108 to either. In the last case the character's
  // fraction is dropped before the skills are added, while the enemy's still counts in the sum,
  // hence 17003 against 17004.
  for (auto& expected : cases) {
    db.Update({CharacterMaster{.Id = 1,
                               .MinHp = expected.Hp,
                               .MinAttack = expected.Attack,
                               .MinDefence = expected.Defence,
                               .MinSpeed = expected.Speed},
               EnemyMaster{.Id = 1,
                           .Hp = expected.Hp,
                           .Attack = expected.Attack,
                           .Defense = expected.Defence,
                           .Speed = expected.Speed},
               EnemySkillMaster{.Id = 1, .EnemyMasterId = 1, .Level = expected.Skills}});
    StatusCalculateArgs::Character character{.CharacterMasterId = 1, .Level = 1, .TotalSkillLevel = expected.Skills};
    EXPECT_EQ(service.Calculate(character).CombatPower, expected.CharacterPower);
    EXPECT_EQ(service.Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = 1, .Level = 1}).CombatPower,
              expected.EnemyPower);
  }
}

TEST_F(StatusTest, EnemiesRiseFromTheirFirstLevelAndMayBeHuge) {
  // HP is beyond 32 bits, so the whole calculation has to be done in 64. Level 5 is four steps
  // above the first: 5 + 4 * 1 = 9 thousand million.
  db.Update({EnemyMaster{.Id = 1,
                         .Hp = 5'000'000'000,
                         .HpPerLevel = 1'000'000'000,
                         .Attack = 10,
                         .AttackPerLevel = 3,
                         .CriticalRate = 0.125f}});
  auto at = [&](i32 level) {
    return service.Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = 1, .Level = level});
  };
  EXPECT_EQ(at(1).Hp, 5'000'000'000);
  EXPECT_EQ(at(5).Hp, 9'000'000'000);
  EXPECT_EQ(at(5).CombatPower, 6'930'000'023);
  // Levels below 1 aren't raised to 1: level 0 is one step down, 10 - 3 = 7.
  EXPECT_EQ(at(0).Attack, 7);
  EXPECT_EQ(at(1).CriticalRate, 12.5f);
  // An enemy without a row has no power, and asking for it is no error.
  EXPECT_EQ(service.Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = 99, .Level = 3}).CombatPower, 0);
}

TEST_F(StatusTest, ArgumentsOfThePlayersCharacterHoldItsSkillsAndModules) {
  db.Update({
      CharacterMaster{.Id = 7},
      CharacterSkillMaster{.Id = 1, .CharacterMasterId = 7},
      CharacterSkillMaster{.Id = 2, .CharacterMasterId = 7},
      CharacterSkill{.Id = 1, .CharacterMasterId = 7, .CharacterSkillMasterId = 2, .Level = 5},
      Module{.Id = 1, .CharacterId = 3},
      Module{.Id = 2, .CharacterId = 4},
  });
  // The level passed in, 60, wins over the character's own 1. The skills come from the master
  // rows: one is at 5, the other has no row of the player's and counts as 1, which makes 6. Module
  // 2 belongs to character 4 and is left out.
  auto args = StatusArgsOf(db, Character{.Id = 3, .CharacterMasterId = 7, .Level = 1}, 60);
  EXPECT_EQ(args.Level, 60);
  EXPECT_EQ(args.TotalSkillLevel, 6);  // what was never enhanced stands at the first level
  EXPECT_THAT(IdsOf(args.Modules), ElementsAre(1));
}

TEST_F(StatusTest, TypeEquipmentRisesThroughItsStages) {
  auto stage = [](i32 from, i32 to, i32 hp) {
    return one(TypeEquipmentStage{.FromLevel = from, .ToLevel = to, .AdditionalHpPerLevel = hp});
  };
  auto physical = CharacterTypes::Physical, energy = CharacterTypes::Energy;
  auto generator = TypeEquipmentTypes::Generator;
  db.Update({
      TypeEquipmentMaster{
          .Id = 1, .CharacterType = physical, .Type = generator, .Stages = {{stage(1, 10, 5), stage(11, 20, 8)}}},
      TypeEquipmentMaster{.Id = 2, .CharacterType = energy, .Type = generator, .Stages = {{stage(1, 20, 1)}}},
      TypeEquipment{.Id = 1, .TypeEquipmentMasterId = 2, .Level = 19},
      TypeEquipment{.Id = 2, .TypeEquipmentMasterId = 1, .Level = 9},
  });
  // Each stage pays its own rate for the levels inside it: level 13 gives 10 * 5 + 3 * 8 = 74.
  // Level 99 stops at the last stage's end, 50 + 80 = 130.
  for (auto [level, hp] : {std::pair(0, 0), {13, 74}, {99, 130}}) {
    EXPECT_EQ(equipment.GetTypeEquipmentStatus(physical, generator, level).Hp, hp) << level;
  }
  EXPECT_EQ(equipment.GetStage(physical, generator, 0).Row->ToLevel, 10);
  EXPECT_EQ(equipment.GetStage(physical, generator, 1).Row->ToLevel, 20);
  // Past the stages there is no Row, so it must be tested before use.
  EXPECT_FALSE(equipment.GetStage(physical, generator, 11).Row);
  EXPECT_EQ(equipment.GetTotalTypeEquipmentStatus(CharacterTypes::Agility), TypeEquipmentStatus());

  LevelBonusService bonuses(db);
  // One step is given for each stage that is touched, not for each level. From 3 to 5 is 2 * 5 in
  // a single step.
  auto steps = [&](i32 level, opt<i32> from) {
    std::vector<i32> hp;
    for (auto& step : bonuses.CalculateTypeEquipmentBonusStatusSteps(physical, generator, level, from)) {
      hp.push_back(step.Hp);
    }
    return hp;
  };
  EXPECT_THAT(steps(5, 3), ElementsAre(10));
  // Without a start the steps begin at the player's own level, 9: one level at 5 up to 10, then
  // two at 8 up to 12.
  EXPECT_THAT(steps(12, {}), ElementsAre(5, 16));
  EXPECT_THAT(steps(11, 10), ElementsAre(8));
  EXPECT_THAT(steps(5, 5), IsEmpty());

  // Mining and maze bonuses give one step for each level gained instead: from 2 to 5 there are
  // three of 1.5, from 2 to 3 a single one.
  db.Update({MiningBonusMaster{.Id = 1, .BonusValuePerLevel = 1.5f},
             MazeBonusMaster{.Id = 1, .Type = MazeBonusTypes::Speed, .BonusValuePerLevel = 2}});
  EXPECT_THAT(bonuses.CalculateMiningBonusStatusSteps(1, 5, 2), ElementsAre(1.5f, 1.5f, 1.5f));
  EXPECT_THAT(bonuses.CalculateMazeBonusStatusSteps(1, 3, 2), ElementsAre(FieldsAre(MazeBonusTypes::Speed, 2)));
}

TEST_F(StatusTest, GearsLoseAShareAndTheDigitsThatNobodySees) {
  // The loss takes its share first: 0.5 * (1 - 0.25) = 0.375. What is left is then cut after four
  // digits and not rounded, so 0.123456 gives 0.1234, where rounding would give 0.1235.
  EXPECT_EQ(gears.GetActualGearCustomEffectValue(0.5f, 0.25f), 0.375f);
  EXPECT_EQ(gears.GetActualGearCustomEffectValue(0.123456f, 0), 0.1234f);
  db.Update({ModuleGearItemMaster{.Id = 1, .LossRate = 0.25f}, ModuleGearEffectMaster{.Id = 1, .EffectValue = 0.5f}});
  ModuleGear gear{.ModuleGearEffectMasterId = 1, .ModuleGearItemMasterId = 1};
  // Percentage is the same value times 100; both forms look up the loss and the effect through the
  // gear's two master ids.
  EXPECT_EQ(gears.GetGearCustomEffectValue(gear, ValueType::Percentage), 37.5f);
  EXPECT_EQ(gears.GetGearCustomEffectValue(gear, ValueType::Actual), 0.375f);
}
