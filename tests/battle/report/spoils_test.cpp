/*
 * Checks that SpoilsOf shows what was received and not what the quest promises, and that each
 * thing gets the ribbon of the reward package it matches. One table of received things runs
 * against a quest with a package for the first clear and one for every clear.
 */
#include "battle/report/spoils.h"

#include "tests/game_ui/services/services_test.h"

using SpoilsTest = ServicesTest;

TEST_F(SpoilsTest, OnlyWhatTheServerGaveIsShownAndItsPackageGivesTheRibbon) {
  using enum ThingTypes;
  using Ribbons = std::vector<std::string_view>;
  constexpr auto First = "reward_firsttime", Always = "reward_idleactivity";
  db.Update(
      {RewardMaster{.Id = 1, .RewardPackageMasterId = 1, .ThingType = FreeGem, .ThingQuantity = 30},
       RewardMaster{.Id = 2, .RewardPackageMasterId = 1, .ThingType = Money, .ThingQuantity = 500},
       RewardMaster{.Id = 3, .RewardPackageMasterId = 1, .ThingType = Character, .ThingId = 7, .ThingQuantity = 1},
       RewardMaster{.Id = 4, .RewardPackageMasterId = 2, .ThingType = Money, .ThingQuantity = 200},
       RewardMaster{.Id = 5, .RewardPackageMasterId = 2, .ThingType = MiningLevelPoint, .ThingQuantity = 1}});
  QuestMaster quest{.FirstClearRewardPackageMasterId = 1, .RepeatableMRewardPackageId = 2};

  // The two sums of money differ only in quantity: 500 matches the first package, 200 the
  // repeatable one. The cards are items given in place of student 7 and are matched by their
  // original type and id.
  ReceivedThing gems{.Type = FreeGem, .Quantity = 30}, firstMoney{.Type = Money, .Quantity = 500},
      money{.Type = Money, .Quantity = 200}, points{.Type = MiningLevelPoint, .Quantity = 1},
      cards{.Type = Item, .Id = 90, .Quantity = 10, .OriginalType = Character, .OriginalId = 7},
      extra{.Type = Item, .Id = 91, .Quantity = 1};
  struct {
    list<one<ReceivedThing>> Received;
    Ribbons Shown;
  } cases[] = {{{gems, firstMoney, cards}, {First, First, First}},
               {{gems, firstMoney, cards, money}, {First, First, First, Always}},
               {{money, points}, {Always}},
               {{money, extra}, {Always, ""}},
               {{}, {}}};
  for (auto& [received, shown] : cases) {
    Ribbons ribbons;
    // The views collected here outlast the spoils, so a ribbon's text has to live longer than they
    // do.
    for (auto& spoil : SpoilsOf(db, quest, received)) ribbons.push_back(spoil.Ribbon);
    EXPECT_EQ(ribbons, shown);
  }
}
