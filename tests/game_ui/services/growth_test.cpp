/*
 * Checks when characters, their skills, operating systems and modules can grow, and how linked
 * characters share a level. The services judge by master records for limits and prices, and by the
 * items held. Checking never spends anything, so the same stock can answer several questions in a
 * row. The link has its own fixture; the other tests share one character, which is handed to the
 * services as an argument, and since some checks read db instead, a change to that character may
 * have to be written there as well.
 */
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/module.h"
#include "api/records/response.h"
#include "api/records/skill.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/module_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::Pair;
using testing::UnorderedElementsAre;

/// Four characters of the same kind, of which the first leads the link and the second sits in a slot.
struct LevelLinkTest : RulesTest {
  LevelLinkService service{db};

  // Character n has master 10 + n and level 20 * n, so the levels are 20, 40, 60 and 80. Slot 1
  // holds the second character and slot 2 is free. The sync levels are 80 and 75, and the lower
  // one is what a slot gives.
  LevelLinkTest() {
    for (i64 id = 1; id <= 4; ++id) {
      db.Update({CharacterMaster{.Id = 10 + id}, Character{.Id = id,
                                                           .CharacterMasterId = 10 + id,
                                                           .CharacterRarity = CharacterRarities::Sr,
                                                           .Level = i32(id) * 20}});
    }
    db.Update({
        CharacterLevelLimitMaster{.Id = 1, .Rarity = CharacterRarities::Sr, .MaxLevel = 90},
        LevelLinkSlot{.Id = 1, .CharacterMasterId = 12},
        LevelLinkSlot{.Id = 2},
        LevelLinkSyncLevel{.Id = 1, .CharacterMasterId = 11, .Level = 80},
        LevelLinkSyncLevel{.Id = 2, .CharacterMasterId = 99, .Level = 75},
    });
    Lock(false);
  }
  // Writes the single link record anew, with the same levels each time, so a test that has changed
  // them gets 100 and 120 back.
  void Lock(bool isLock) { db.Update({LevelLink{.Id = 1, .MaxLevel = 100, .UpperLevel = 120, .IsLock = isLock}}); }
};

// A status holds the type, the level in force and its upper limit. While the link is open, a
// character in a slot has the lowest sync level, and the leader keeps her own. Once it is locked,
// both the leader and the one in the slot get the level and limit of the link. Characters outside
// are untouched in either state.
TEST_F(LevelLinkTest, LinkedCharactersShareALevel) {
  using enum LevelLinkTypes;
  EXPECT_THAT(service.RetrieveStatuses(),
              UnorderedElementsAre(Pair(1, LevelLinkStatus{None, 20, 90}), Pair(2, LevelLinkStatus{Sync, 75, 90}),
                                   Pair(3, LevelLinkStatus{None, 60, 90}), Pair(4, LevelLinkStatus{None, 80, 90})));
  // Her own level of 78 is above the shared 75, and the shared one still applies.
  db.Update({Character{.Id = 2, .CharacterMasterId = 12, .CharacterRarity = CharacterRarities::Sr, .Level = 78}});
  EXPECT_EQ(service.Retrieve(*db.Characters[2]), (LevelLinkStatus{Sync, 75, 90})) << "as she fights";
  // Level 40 is restored before the link is locked, as the later checks build on it.
  db.Update({Character{.Id = 2, .CharacterMasterId = 12, .CharacterRarity = CharacterRarities::Sr, .Level = 40}});
  Lock(true);
  EXPECT_THAT(service.RetrieveStatuses(),
              UnorderedElementsAre(Pair(1, LevelLinkStatus{Amplification, 100, 120}),
                                   Pair(2, LevelLinkStatus{Amplification, 100, 120}),
                                   Pair(3, LevelLinkStatus{None, 60, 90}), Pair(4, LevelLinkStatus{None, 80, 90})));
  // The link gives 30 and 35. That lifts the first character from 20, but the second already has
  // 40, so both her level and her limit become 40.
  db.Update({LevelLink{.Id = 1, .MaxLevel = 30, .UpperLevel = 35, .IsLock = true}});
  EXPECT_EQ(service.Retrieve(*db.Characters[1]), (LevelLinkStatus{Amplification, 30, 35}));
  EXPECT_EQ(service.Retrieve(*db.Characters[2]), (LevelLinkStatus{Amplification, 40, 40})) << "nobody loses a level";
  Lock(false);
  // Without sync levels an open link has no level to share: the slot has no effect, and the free
  // slot offers no gain to the third character.
  db.Update({}, {DeletedDataObject{"LevelLinkSyncLevel", 1}, DeletedDataObject{"LevelLinkSyncLevel", 2}});
  EXPECT_EQ(service.Retrieve(*db.Characters[2]), (LevelLinkStatus{None, 40, 90}));
  EXPECT_FALSE(service.CanBeAmplified(*db.Characters[3]));
}

TEST_F(LevelLinkTest, AFreeSlotIsForThoseWhoGainByIt) {
  EXPECT_FALSE(service.CanBeAmplified(*db.Characters[2]));  // sits in one already
  // Level 60 is below the shared 75, so she would gain. The fourth character has 80 and would not.
  EXPECT_TRUE(service.CanBeAmplified(*db.Characters[3]));
  EXPECT_FALSE(service.CanBeAmplified(*db.Characters[4]));
  // Now both slots are taken, so even a character who would gain has no place to go.
  db.Update({LevelLinkSlot{.Id = 2, .CharacterMasterId = 98}});
  EXPECT_FALSE(service.CanBeAmplified(*db.Characters[3]));
}

// The price is looked up by the link's present level of 100 and costs two of item 7. An open link
// can't rise, however many items are held.
TEST_F(LevelLinkTest, ALockedLinkRisesForItsPrice) {
  db.Update({LevelLinkLimitBreakMaster{.Id = 1, .Level = 100, .ItemMasterId1 = 7, .Quantity1 = 2},
             Item{.Id = 1, .ItemMasterId = 7, .Stock = 2}});
  EXPECT_FALSE(service.CanAmplifyOverLimit());
  Lock(true);
  EXPECT_TRUE(service.CanAmplifyOverLimit());
  db.Update({Item{.Id = 1, .ItemMasterId = 7, .Stock = 1}});
  EXPECT_FALSE(service.CanAmplifyOverLimit());
}

// The character is kept here and not written to db by the constructor. Services that take her as
// an argument see a changed field at once.
struct GrowthTest : RulesTest {
  LevelLinkService link{db};
  Character character{.Id = 1, .CharacterMasterId = 1, .CharacterRarity = CharacterRarities::Sr, .Level = 10};

  GrowthTest() {
    db.Update({CharacterMaster{.Id = 1, .DefaultRarity = CharacterRarities::R, .Attribute = CharacterAttributes::Shy},
               CharacterMaster{.Id = 2, .Attribute = CharacterAttributes::Shy},
               CharacterMaster{.Id = 3, .Attribute = CharacterAttributes::Cute}});
  }
  // The item's id serves as the record's id too, so holding the same item again replaces the stock
  // and doesn't add to it.
  void Hold(i64 item, i64 stock) { db.Update({Item{.Id = item, .ItemMasterId = item, .Stock = stock}}); }
};

// CanPossiblyLevelUp looks past the items, CanLevelUp needs the price for the present level, here
// five of item 7 at level 10.
TEST_F(GrowthTest, ALevelUpNeedsItemsAndALevelOfItsOwn) {
  CharacterLimitBreakService service(db, link);
  db.Update({CharacterLevelLimitMaster{.Id = 1, .Rarity = CharacterRarities::Sr, .MaxLevel = 11},
             CharacterLevelMaster{.Id = 1, .Level = 10, .ItemMasterId1 = 7, .Quantity1 = 5}});
  EXPECT_FALSE(service.CanLevelUp(character));  // never held any
  EXPECT_TRUE(service.CanPossiblyLevelUp(character));
  Hold(7, 5);
  EXPECT_TRUE(service.CanLevelUp(character));
  // In a slot of the link her level is no longer her own, so she can't be raised although the
  // items are there.
  db.Update(
      {LevelLink{.Id = 1}, LevelLinkSlot{.Id = 1, .CharacterMasterId = 1}, LevelLinkSyncLevel{.Id = 1, .Level = 20}});
  EXPECT_FALSE(service.CanLevelUp(character));
  // Level 11 is the limit for her rarity.
  character.Level = 11;
  EXPECT_FALSE(service.CanPossiblyLevelUp(character));
}

// Card 101 is her own, 102 belongs to a character with the same attribute and 103 to one with
// another. At first only her own cards count, so 99 of card 102 don't help where 20 of her own do.
TEST_F(GrowthTest, ALimitBreakTakesTheCharactersOwnCardsOrTwoPortionsOfItsAttribute) {
  CharacterLimitBreakService service(db, link);
  auto card = [&](i64 item, i64 owner) {
    db.Update({ItemMaster{.Id = item, .Category = ItemCategories::CharacterLimitBreak},
               CharacterLimitBreakItemMaster{.Id = item, .ItemMasterId = item, .CharacterMasterId = owner}});
  };
  card(101, 1);
  card(102, 2);
  card(103, 3);
  EXPECT_FALSE(service.CanPossiblyLimitBreak(character));

  CharacterLimitBreakMaster step{
      .Id = 1, .DefaultRarity = CharacterRarities::R, .Rarity = CharacterRarities::Sr, .Quantity = 20};
  db.Update({step});
  EXPECT_TRUE(service.CanPossiblyLimitBreak(character));
  Hold(102, 99);
  EXPECT_FALSE(service.CanLimitBreak(character));
  Hold(101, 20);
  EXPECT_TRUE(service.CanLimitBreak(character));

  // From here on the cards of others may be used. CanAnyLimitBreak finds the character in db, so
  // she is written there along with the step.
  step.ConsumeAnyCharacterAllowed = true;
  db.Update({step, character});
  // These cases fit two portions of 50, each made up of one kind of card. 50 and 50 make two, and
  // so do 100 of the other card alone. 99 and 49 are 148 cards but only one full portion, as are
  // 49 and 99. The 500 cards of another attribute count for nothing.
  struct {
    i64 Own, SameAttribute, OtherAttribute;
    bool Can;
  } cases[] = {{50, 50, 0, true}, {99, 49, 0, false}, {0, 100, 0, true}, {49, 99, 500, false}};
  for (auto& held : cases) {
    Hold(101, held.Own);
    Hold(102, held.SameAttribute);
    Hold(103, held.OtherAttribute);
    EXPECT_EQ(service.CanLimitBreak(character), held.Can) << held.Own << " " << held.SameAttribute;
    EXPECT_EQ(CanAnyLimitBreak(db), held.Can) << held.Own << " " << held.SameAttribute;
  }
  // This is refused even though a step is recorded for the rarity, so the rarity itself ends the
  // growth.
  character.CharacterRarity = CharacterRarities::LrPlus5;
  db.Update({CharacterLimitBreakMaster{
      .Id = 1, .DefaultRarity = CharacterRarities::R, .Rarity = CharacterRarities::LrPlus5}});
  EXPECT_FALSE(service.CanPossiblyLimitBreak(character));
}

// The price of a level is found through the skill's level pattern. Only level 1 has a price here,
// and the limit without an operating system is level 3.
TEST_F(GrowthTest, SkillsRiseToALimitThatTheOperatingSystemRaises) {
  CharacterSkillService service(db);
  db.Update({CharacterSkillMaster{.Id = 1, .CharacterMasterId = 1, .SkillMasterId = 5},
             SkillMaster{.Id = 5, .DefaultMaxLevel = 3, .SkillLevelPatternMasterId = 9},
             SkillLevelMaster{.Id = 1, .Level = 1, .ItemMasterId = 7, .Quantity = 2, .SkillLevelPatternMasterId = 9}});
  EXPECT_FALSE(service.CanEnhanceCharacterSkill(character));
  EXPECT_FALSE(service.CanPossiblyEnhanceCharacterSkill(character));
  Hold(7, 2);
  EXPECT_TRUE(service.CanEnhanceCharacterSkill(character));  // never enhanced, so at its first level
  EXPECT_TRUE(service.CanEnhanceCharacterSkill(9, {}));

  // Puts the skill at a level and asks again. The record keeps its id, so there is one skill
  // throughout.
  auto at = [&](i32 level) {
    db.Update({CharacterSkill{.Id = 1, .CharacterMasterId = 1, .CharacterSkillMasterId = 1, .Level = level}});
    return service.CanEnhanceCharacterSkill(character);
  };
  EXPECT_TRUE(at(2));  // its second level costs nothing
  // Level 3 is the default limit. With the operating system at level 2 the same level can be
  // raised again.
  EXPECT_FALSE(at(3));
  character.OperatingSystemLevel = 2;
  EXPECT_TRUE(at(3));
  EXPECT_TRUE(service.CanPossiblyEnhanceCharacterSkill(character));
}

// A level without a price row is taken as the highest. Level 0 has none and so counts as the
// maximum, level 1 has one and doesn't.
TEST_F(GrowthTest, OperatingSystemsAndModulesRiseWhileTheyHaveAPrice) {
  CharacterOperatingSystemService systems(db);
  ModuleService modules(db);
  db.Update({OperatingSystemLevelMaster{.Id = 1, .Level = 1, .ItemMasterId1 = 7, .Quantity1 = 2}, ModuleMaster{.Id = 1},
             Module{.Id = 1, .CharacterId = 2, .ModuleMasterId = 1, .Tier = 1, .Level = 1},
             ModuleTierMaster{.Id = 1, .Tier = 1, .UseItem1MasterId = 7, .UseItem1Quantity = 2}});
  EXPECT_TRUE(systems.IsMaxLevel(character));
  character.OperatingSystemLevel = 1;
  EXPECT_FALSE(systems.IsMaxLevel(character));
  EXPECT_FALSE(systems.CanLevelUp(character));
  // The only module belongs to character 2 at this point, so there is nothing to enhance for
  // character 1.
  EXPECT_FALSE(modules.CanPossiblyEnhanceModules(character));
  db.Update({Module{.Id = 1, .CharacterId = 1, .ModuleMasterId = 1, .Tier = 1, .Level = 1}});
  EXPECT_TRUE(modules.CanPossiblyEnhanceModules(character));
  EXPECT_FALSE(modules.CanEnhanceModules(character));
  // Both prices are two of item 7, and the same two items satisfy both checks.
  Hold(7, 2);
  EXPECT_TRUE(systems.CanLevelUp(character));
  EXPECT_TRUE(modules.CanEnhanceModules(character));
}
