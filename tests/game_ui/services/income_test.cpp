/*
 * Checks the arithmetic of what the player pays and earns: costs split over several currencies,
 * perks by rank and subscription, and the income of the mine. The fixtures build on each other, as
 * the mine's tests reuse the ranks and subscription of the perk tests, and those percentages enter
 * into the expected rewards. Most numbers are chosen so that a division leaves a remainder, since
 * the order of multiplying and cutting off decides the result.
 */
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/player.h"
#include "api/records/shop.h"
#include "api/records/vip.h"
#include "game_ui/services/currency_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/perk_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

struct CurrencyTest : RulesTest {
  CurrencyService service{db};

  /// Enough, and then what is left of each currency.
  std::vector<i64> After(std::vector<CurrencyCalculateArgs::Item> ways) {
    // Enough comes first as 0 or 1, followed by one quantity for each way of paying, in the order
    // in which they were given. A negative quantity is what is missing.
    auto result = service.Calculate({std::move(ways)});
    std::vector<i64> after = {result.Enough};
    for (auto& item : result.Items) after.push_back(item.AfterQuantity);
    return after;
  }
};

// Each way names the full price in its currency, and the next one covers the share that the former
// left open. Two of three tickets leave a third of 300 gems, so 500 gems become 400. One ticket
// leaves two thirds, which is 200 gems, so with 50 held 150 are missing.
TEST_F(CurrencyTest, ACostIsPaidWithOneCurrencyAfterTheOther) {
  auto item = [](i64 id, i64 required) {
    return CurrencyCalculateArgs::Item{.Type = CurrencyTypes::Item, .RequiredQuantity = required, .ItemMasterId = id};
  };
  auto gems = [](GemTypes type, i64 required) {
    return CurrencyCalculateArgs::Item{.Type = CurrencyTypes::Gem, .RequiredQuantity = required, .GemType = type};
  };
  auto money = [](i64 required) {
    return CurrencyCalculateArgs::Item{.Type = CurrencyTypes::Money, .RequiredQuantity = required};
  };
  // The paid gems are written as two records of the same size, so the player holds twice the given
  // number.
  auto hold = [&](i64 tickets, i64 free, i64 paid) {
    db.Update({Item{.Id = 1, .ItemMasterId = 7, .Stock = tickets}, Currency{.Id = 1, .Money = 1000, .FreeGem = free},
               PaidGem{.Id = 1, .Gem = paid}, PaidGem{.Id = 2, .Gem = paid}});
  };
  auto free = GemTypes::Free, paid = GemTypes::Paid;

  hold(2, 500, 0);
  EXPECT_THAT(After({item(7, 3), gems(free, 300)}), ElementsAre(1, 0, 400));
  hold(1, 50, 0);
  EXPECT_THAT(After({item(7, 3), gems(free, 300)}), ElementsAre(0, 0, -150));
  EXPECT_THAT(After({item(7, 2), item(8, 3)}), ElementsAre(0, 0, -1));
  EXPECT_THAT(After({money(120)}), ElementsAre(1, 880));
  EXPECT_THAT(After({money(0)}), ElementsAre(1, 1000));
  // With no way of paying given, the cost doesn't count as paid.
  EXPECT_THAT(After({}), ElementsAre(0));

  // A third of 200 gems is no whole number, so the player pays one more.
  hold(2, 200, 0);
  EXPECT_THAT(After({item(7, 3), gems(free, 200)}), ElementsAre(1, 0, 133));
  // A third of 200 is rounded up to 67, so 66 gems are one too few.
  hold(2, 66, 0);
  EXPECT_THAT(After({item(7, 3), gems(free, 200)}), ElementsAre(0, 0, -1));

  // 100 free gems pay half of the 200. The other half takes 100 of the 120 paid gems, which leaves
  // 20.
  hold(0, 100, 60);
  EXPECT_THAT(After({gems(free, 200), gems(paid, 200)}), ElementsAre(1, 0, 20));
  // A way of paying must name one kind of gem, or the item in question. Otherwise there is nothing
  // to subtract from, and the service throws.
  EXPECT_THROW(After({gems(GemTypes::All, 1)}), Error);
  EXPECT_THROW(After({{.Type = CurrencyTypes::Item, .RequiredQuantity = 1}}), Error);
}

struct PerkTest : RulesTest {
  PerkService service{db};
  // Ranks 1 to 3 each have a perk group, and group 9 is reached by subscription only. The reward
  // without a group and the closed subscription are there to show that they add nothing.
  PerkTest() {
    auto perk = [](i64 id, i64 group, AdditionalPerkTypes type, f32 value, opt<i64> item = {}) {
      return PerkMaster{.Id = id,
                        .PerkGroupMasterId = group,
                        .Type = type,
                        .Value = value,
                        .Description = "perk " + std::to_string(id),
                        .MItemId = item};
    };
    using enum AdditionalPerkTypes;
    db.Update({
        VipRankMaster{.Id = 1, .Rank = 1, .PerkGroupMasterId = 1},
        VipRankMaster{.Id = 2, .Rank = 2, .PerkGroupMasterId = 2},
        VipRankMaster{.Id = 3, .Rank = 3, .PerkGroupMasterId = 3},
        perk(1, 1, SkipCount, 1),
        perk(2, 2, SkipCount, 2),
        perk(3, 3, SkipCount, 4),
        perk(4, 1, AddTrophyOrFrame, 1),
        perk(5, 2, AddTrophyOrFrame, 2),
        perk(6, 1, MiningItemAcquisitionRate, 10, 7),
        perk(7, 2, MiningItemAcquisitionRate, 5, 8),
        perk(8, 9, MiningItemAcquisitionRate, 3, 7),
        SubscriptionRewardMaster{.Id = 1, .PerkGroupMasterId = 9, .SubscriptionMasterId = 1},
        SubscriptionRewardMaster{.Id = 2, .SubscriptionMasterId = 1},
        Subscription{.Id = 1, .SubscriptionMasterId = 1},
        Subscription{.Id = 2, .SubscriptionMasterId = 1, .IsClosed = true},
    });
  }
};

// Skips add up over the ranks reached: 1 + 2 for rank 2, and 1 + 2 + 4 for rank 9, which has no
// record of its own. Trophies count only at their own rank, so rank 3 has none. Without an item
// the mining rates are summed over items, 10 + 5; with item 7 only its own 10 remains. Skips
// aren't tied to an item, so asking for one gives 0.
TEST_F(PerkTest, RanksAddUpButTrophiesBelongToTheirOwnRank) {
  using enum AdditionalPerkTypes;
  struct {
    AdditionalPerkTypes Type;
    i32 Rank;
    opt<i64> Item;
    f32 Value;
  } cases[] = {
      {SkipCount, 0, {}, 0},
      {SkipCount, 2, {}, 3},
      {SkipCount, 9, {}, 7},
      {AddTrophyOrFrame, 1, {}, 1},
      {AddTrophyOrFrame, 2, {}, 2},
      {AddTrophyOrFrame, 3, {}, 0},
      {MiningItemAcquisitionRate, 3, {}, 15},
      {MiningItemAcquisitionRate, 3, 7, 10},
      {SkipCount, 3, 7, 0},
  };
  for (auto& expected : cases) {
    EXPECT_EQ(service.AcquirePerkValueByVipRank(expected.Type, expected.Rank, expected.Item), expected.Value)
        << name_of(expected.Type) << expected.Rank;
  }
  // Two subscription records exist, but the closed one doesn't count, so the rate is 3 and not 6.
  EXPECT_EQ(service.AcquirePerkValueBySubscription(MiningItemAcquisitionRate, 7), 3);
  // Perks of the same type and item are merged into one entry, which keeps the description of the
  // first. Rates for different items stay apart. Of the trophies only that of rank 2 is listed.
  EXPECT_THAT(service.CreatePerkArgsByVipRank(2),
              ElementsAre(FieldsAre(SkipCount, 3, "perk 1", opt<i64>()),
                          FieldsAre(MiningItemAcquisitionRate, 10, "perk 6", opt<i64>(7)),
                          FieldsAre(AddTrophyOrFrame, 2, "perk 5", opt<i64>()),
                          FieldsAre(MiningItemAcquisitionRate, 5, "perk 7", opt<i64>(8))));
}

// The service is used through its interface. The perks inherited from PerkTest stay in force, and
// the player's rank 1 gives 10 percent on item 7.
struct MiningTest : PerkTest {
  MiningService service{db, time};
  IMiningService& mining = service;
  // A reward for each full batch of 30 minutes, which is the unit behind the expected amounts
  // below.
  static constexpr auto Mine = [](i64 id, ThingTypes type, i64 thing, i32 quantity, f32 perLevel) {
    return MiningRewardMaster{.Id = id,
                              .MiningMasterId = 1,
                              .RequiredMinutes = 30,
                              .AdditionalPerLevel = perLevel,
                              .ThingType = type,
                              .ThingId = thing,
                              .ThingQuantity = quantity};
  };
  // The first stage lasts 60 minutes at one and a half times the amount, and the second follows
  // with 240 minutes at the plain amount.
  MiningTest() {
    db.Update({
        MiningMaster{.Id = 1},
        MiningStageMaster{.Id = 1, .MiningMasterId = 1, .StageMinutes = 60, .ProductiveMultiplier = 1.5f},
        MiningStageMaster{
            .Id = 2, .MiningMasterId = 1, .StageOrder = 1, .StageMinutes = 240, .ProductiveMultiplier = 1},
        Mining{.Id = 1, .CurrentLevel = 3, .Point = 8},
        User{.Id = 1, .VipRank = 1},
    });
  }
  // The record's id is the level, so each level has one start. A level lasts until the next one
  // starts.
  void Start(i32 level, int minutesAgo) {
    db.Update({MiningMinute{.Id = level, .Level = level, .StartedAt = time.Date - std::chrono::minutes(minutesAgo)}});
  }
};

TEST_F(MiningTest, AShownRateIsCutOffAtEachStep) {
  auto reward = Mine(1, ThingTypes::Item, 7, 10, 0.5f);
  one<MiningStageMaster> stage(MiningStageMaster{.ProductiveMultiplier = 1.2f});
  // Level 5 gives 10 + 4 * 0.5 = 12 in a batch, times 1.2 is 14.4 and is cut to 14. Two batches
  // make 28, and 10 percent more is 30.8, shown as 30. The 3 percent by subscription aren't part
  // of this figure, or it would be 31.
  EXPECT_EQ(mining.CalculateQuantityPerHour(reward, 5, stage), 30);  // 14 in half an hour, and a tenth more
  // 14 in 30 minutes is less than one in a minute, so the rate is cut to 0.
  EXPECT_EQ(mining.CalculateQuantityPerMinute(reward, 5, stage), 0);
  EXPECT_EQ(mining.CalculateQuantityPerHour(reward, 5, nullptr), 0);
  // The rank 1 perk is for item 7 only, so item 8 keeps the plain 28.
  reward.ThingId = 8;
  EXPECT_EQ(mining.CalculateQuantityPerHour(reward, 5, stage), 28);
  // A batch of zero minutes gives 0 and is not used as a divisor.
  reward.RequiredMinutes = 0;
  EXPECT_EQ(mining.CalculateQuantityPerHour(reward, 5, stage), 0);
}

// A batch gives 10 + 2 * (level - 1), so 14 at level 3 and 16 at level 4, or 21 and 24 in the
// first stage. Without an argument the time is taken from the recorded starts, and there is no
// income before the first one. With a number of minutes the whole span is reckoned at the current
// level 3.
TEST_F(MiningTest, TheIncomeFollowsLevelsAndStages) {
  db.Update({Mine(1, ThingTypes::Money, 0, 10, 2)});
  EXPECT_THAT(mining.CalculateTotalTimeRewards(), IsEmpty());
  Start(4, 100);
  Start(3, 130);
  // Half an hour at level 3 and half an hour at level 4 of the first stage, 70 minutes at level 4 of the second one.
  EXPECT_THAT(mining.CalculateTotalTimeRewards(), ElementsAre(TotalTimeReward{ThingTypes::Money, 0, 21 + 24 + 2 * 16}));
  // What lies beyond the last stage does not count.
  EXPECT_THAT(mining.CalculateTotalTimeRewards(9999),
              ElementsAre(TotalTimeReward{ThingTypes::Money, 0, 2 * 21 + 8 * 14}));
  // Only whole batches do.
  EXPECT_THAT(mining.CalculateTotalTimeRewards(59), ElementsAre(TotalTimeReward{ThingTypes::Money, 0, 21}));
}

// The stage is replaced by one with a factor of 1, so the amounts show the percentages alone. The
// large bonuses for item 8 and for money must not touch item 7 or the gems.
TEST_F(MiningTest, PerksAndBonusesRaiseItemsAndMoney) {
  db.Update({
      Mine(1, ThingTypes::Item, 7, 40, 0),
      Mine(2, ThingTypes::FreeGem, 0, 5, 0),
      Mine(3, ThingTypes::Item, 7, 4, 0),
      MiningBonusMaster{.Id = 1, .Type = MiningBonusTypes::Item, .ItemMasterId = 7},
      MiningBonusMaster{.Id = 2, .Type = MiningBonusTypes::Item, .ItemMasterId = 8},
      MiningBonusMaster{.Id = 3, .Type = MiningBonusTypes::Money},
      MiningBonus{.Id = 1, .MiningBonusMasterId = 1, .BonusValue = 2},
      MiningBonus{.Id = 2, .MiningBonusMasterId = 2, .BonusValue = 99},
      MiningBonus{.Id = 3, .MiningBonusMasterId = 3, .BonusValue = 99},
      MiningStageMaster{.Id = 1, .MiningMasterId = 1, .StageMinutes = 60, .ProductiveMultiplier = 1},
  });
  // 10 percent by rank, 3 by subscription and 2 by the mine's bonus.
  EXPECT_THAT(mining.CalculateTotalTimeRewards(30),
              ElementsAre(TotalTimeReward{ThingTypes::Item, 7, 46 + 4}, TotalTimeReward{ThingTypes::FreeGem, 0, 5}));
  // The second argument multiplies the items but not the gems. It is applied before the fraction
  // is cut off: 4 * 1.15 * 3 is 13.8 and gives 13, where tripling the cut 4 would give 12. The two
  // rewards for item 7 are cut separately and then joined.
  EXPECT_THAT(mining.CalculateTotalTimeRewards(30, 3),
              ElementsAre(TotalTimeReward{ThingTypes::Item, 7, 138 + 13}, TotalTimeReward{ThingTypes::FreeGem, 0, 5}));
}

// The reward package is that of the current level's record. Of its two rewards the one with the
// lowest Order is shown, which is Id 2 although Id 1 was written first.
TEST_F(MiningTest, TheNextLevelPromisesItsFirstReward) {
  db.Update({MiningLevelMaster{.Id = 1, .Level = 3, .NextLevelRewardPackageMasterId = 5},
             MiningLevelMaster{.Id = 2, .Level = 4}, RewardMaster{.Id = 1, .RewardPackageMasterId = 5, .Order = 2},
             RewardMaster{.Id = 2, .RewardPackageMasterId = 5, .Order = 1}});
  auto progress = mining.CreateLevelProgressArguments();
  EXPECT_EQ(progress.Level, 3);
  EXPECT_EQ(progress.Point, 8);
  EXPECT_EQ(progress.NextLevelReward->Id, 2);
}
