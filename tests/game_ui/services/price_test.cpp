/*
 * Checks what upgrades cost and whether the player can pay. The fixture stocks two items, some
 * money and two rows of paid gems; the tests of upgrades then add the price tables they need and
 * ask for the price at given levels. Most steps that can't be bought come back as an empty
 * optional, which CanPay refuses, while an empty Price counts as payable.
 */
#include "game_ui/services/price.h"

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/module.h"
#include "api/records/player.h"
#include "api/records/school.h"
#include "api/records/shop.h"
#include "api/records/skill.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::SizeIs;

struct PriceTest : RulesTest {
  PriceTest() {
    db.Update({
        Item{.Id = 1, .ItemMasterId = 7, .Stock = 30},
        Item{.Id = 2, .ItemMasterId = 8, .Stock = 5},
        Currency{.Id = 1, .Money = 100, .FreeGem = 3},
        PaidGem{.Id = 1, .Gem = 4'000'000'000},
        PaidGem{.Id = 2, .Gem = 1},
    });
  }
};

TEST_F(PriceTest, ThePlayerPaysForAllPartsTogether) {
  Price price{.Money = 60};
  price.Add(7, 20);
  // Item id 0 means no item, so the 99 leaves no trace in the sums below.
  price.Add(0, 99);
  EXPECT_TRUE(CanPay(db, price));
  auto twice = price;
  twice += price;
  // Adding prices merges equal items into one entry, 20 + 20 = 40. Checked one by one, each 20
  // would fit into the stock of 30.
  EXPECT_THAT(twice, FieldsAre(ElementsAre(FieldsAre(7, 40)), 120));
  EXPECT_FALSE(CanPay(db, twice));
  EXPECT_FALSE(CanPay(db, Price{.Money = 101}));
  EXPECT_FALSE(CanPay(db, Price{.Items = {{9, 1}}}));  // never held
  EXPECT_TRUE(CanPay(db, Price{}));
  EXPECT_FALSE(CanPay(db, std::nullopt));
  // Sums both rows, past the range of 32 signed bits, and leaves the 3 free gems out.
  EXPECT_EQ(PaidGemsOf(db), 4'000'000'001);
}

TEST_F(PriceTest, ALevelIsPaidByItsOwnRowUpToTheLimitOfTheRarity) {
  db.Update({
      CharacterLevelLimitMaster{.Id = 1, .Rarity = CharacterRarities::Sr, .MaxLevel = 3},
      CharacterLevelMaster{.Id = 1, .Level = 1, .ItemMasterId1 = 7, .Quantity1 = 10, .Money = 5},
      CharacterLevelMaster{
          .Id = 2, .Level = 2, .ItemMasterId1 = 7, .Quantity1 = 20, .ItemMasterId2 = 8, .Quantity2 = 6},
      CharacterLevelMaster{.Id = 3, .Level = 3, .ItemMasterId1 = 7, .Quantity1 = 30},
  });
  auto at = [&](i32 level) {
    return PriceOfLevelUp(db, Character{.CharacterRarity = CharacterRarities::Sr, .Level = level});
  };
  EXPECT_THAT(*at(1), FieldsAre(ElementsAre(FieldsAre(7, 10)), 5));
  EXPECT_THAT(*at(2), FieldsAre(ElementsAre(FieldsAre(7, 20), FieldsAre(8, 6)), 0));
  // Row 3 has a price, yet level 3 is the limit for Sr, so there is no next step.
  EXPECT_FALSE(at(3));
  EXPECT_FALSE(at(4));
  EXPECT_FALSE(PriceOfLevelUp(db, Character{.CharacterRarity = CharacterRarities::R, .Level = 1}));
  EXPECT_FALSE(PriceOfLevelUp(db, Character{.CharacterRarity = CharacterRarities::R, .Level = 2}));
  // R has no limit row; the six calls above leave a single warning between them.
  EXPECT_THAT(warnings, SizeIs(1));
}

TEST_F(PriceTest, AModuleRisesByLevelsAndThenToTheNextTierOfItsType) {
  db.Update({
      ModuleMaster{.Id = 1, .CharacterType = CharacterTypes::Energy},
      ModuleLevelMaster{.Id = 1, .Tier = 1, .Level = 2},
      ModuleLevelMaster{.Id = 2, .Tier = 1, .Level = 1, .UseItem1MasterId = 7, .UseItem1Quantity = 3},
      ModuleLevelMaster{.Id = 3, .Tier = 2, .Level = 1},
      ModuleTierMaster{.Id = 1, .CharacterType = CharacterTypes::Physical, .Tier = 1, .UseMoney = 1},
      ModuleTierMaster{.Id = 2, .CharacterType = CharacterTypes::Energy, .Tier = 1, .UseMoney = 2},
      ModuleTierMaster{.Id = 3, .CharacterType = CharacterTypes::Energy, .Tier = 2},
  });
  auto at = [&](i32 tier, i32 level) {
    return PriceOfModuleStep(db, Module{.ModuleMasterId = 1, .Tier = tier, .Level = level});
  };
  EXPECT_THAT(*at(1, 1), FieldsAre(ElementsAre(FieldsAre(7, 3)), 0));
  // Level 2 is the last of tier 1, so the tier row pays for the step, and the one for Energy is
  // taken, with 2 rather than 1.
  EXPECT_THAT(*at(1, 2), FieldsAre(ElementsAre(), 2));
  EXPECT_FALSE(at(2, 1));  // its tier names nothing to pay with
}

TEST_F(PriceTest, OtherStepsEndWhereTheirRowsEnd) {
  db.Update({
      OperatingSystemLevelMaster{.Id = 1, .Level = 1, .ItemMasterId1 = 7, .Quantity1 = 4},
      LevelLinkLimitBreakMaster{.Id = 1, .Level = 100, .ItemMasterId1 = 7, .Quantity1 = 6, .ItemMasterId2 = 8},
      ActuatorRequirementMaster{
          .Id = 1, .ActuatorRequirementGroupMasterId = 5, .Level = 3, .ItemMasterId = 8, .Quontity = 2},
      ActuatorRequirementMaster{
          .Id = 2, .ActuatorRequirementGroupMasterId = 5, .Level = 2, .ItemMasterId = 8, .Quontity = 1},
      SkillLevelMaster{.Id = 1, .Level = 2, .ItemMasterId = 7, .Quantity = 1, .SkillLevelPatternMasterId = 9},
      SkillLevelMaster{.Id = 2, .Level = 2, .ItemMasterId = 8, .Quantity = 2, .SkillLevelPatternMasterId = 9},
      SkillLevelMaster{.Id = 3, .Level = 3, .ItemMasterId = 8, .Quantity = 3, .SkillLevelPatternMasterId = 9},
  });
  EXPECT_EQ(PriceOfOperatingSystemLevelUp(db, Character{.OperatingSystemLevel = 1})->Items[0].Quantity, 4);
  EXPECT_FALSE(PriceOfOperatingSystemLevelUp(db, Character{.OperatingSystemLevel = 2}));
  EXPECT_FALSE(PriceOfOperatingSystemLevelUp(db, Character{}));

  // The row names item 8 without a quantity, so that item adds nothing to the price.
  EXPECT_THAT(PriceOfAmplification(db, LevelLink{.MaxLevel = 100})->Items, ElementsAre(FieldsAre(7, 6)));
  EXPECT_FALSE(PriceOfAmplification(db, LevelLink{.MaxLevel = 101}));

  ActuatorMaster actuator{.ActuatorRequirementGroupMasterId = 5};
  // Here the row is that of the level to be reached: from level 1 the row of level 2 pays, with
  // quantity 1. From 3 there is no row 4.
  EXPECT_EQ(PriceOfActuatorLevelUp(db, actuator, 1)->Items[0].Quantity, 1);
  EXPECT_FALSE(PriceOfActuatorLevelUp(db, actuator, 3));

  // A skill level may be spread over several rows, and all with the same pattern and level are
  // gathered. Without a row the list of items is empty, but a price still comes back.
  EXPECT_THAT(PriceOfSkillLevelUp(db, 9, 2).Items, ElementsAre(FieldsAre(7, 1), FieldsAre(8, 2)));
  EXPECT_THAT(PriceOfSkillLevelUp(db, 9, 4).Items, ElementsAre());
}
