/*
 * Checks four sets of rules without any service: how far one kind of item raises a level, how
 * students fill the places of a job, which stronger boss has still to be announced, and which
 * reward band a ranking falls into. Only the first reads rows from a database; the others work on
 * the values they are handed.
 */
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/ranking/reward_band.h"
#include "game_ui/school_level/enhancement.h"
#include "game_ui/school_tactical_exercise/exercise.h"
#include "game_ui/volunteer/staffing.h"

TEST(SchoolLevel, RisesAsFarAsOneItemPays) {
  IMemoryDB db;
  constexpr i64 Coin = 7, Other = 8;
  db.Update({ActuatorRequirementMaster{
                 .Id = 1, .ActuatorRequirementGroupMasterId = 1, .Level = 4, .ItemMasterId = Coin, .Quontity = 10},
             ActuatorRequirementMaster{
                 .Id = 2, .ActuatorRequirementGroupMasterId = 1, .Level = 5, .ItemMasterId = Coin, .Quontity = 20},
             ActuatorRequirementMaster{
                 .Id = 3, .ActuatorRequirementGroupMasterId = 1, .Level = 6, .ItemMasterId = Coin, .Quontity = 30},
             ActuatorRequirementMaster{
                 .Id = 4, .ActuatorRequirementGroupMasterId = 1, .Level = 7, .ItemMasterId = Other, .Quontity = 1}});
  struct Case {
    i32 from;
    i64 stock;
    i32 to;
    i64 cost;
    InvalidReasonTypes reason;
  };
  using enum InvalidReasonTypes;
  // From level 3, a stock of 35 or exactly 30 pays 10 + 20 and reaches 5. A stock of 5 pays for
  // nothing, so the next level and its price are returned with the reason Item. Even 99 ends at 6
  // for 60, since level 7 costs another item. Level 7 has no row after it.
  for (auto [from, stock, to, cost, reason] :
       {Case{3, 35, 5, 30, None}, Case{3, 30, 5, 30, None}, Case{3, 5, 4, 10, Item}, Case{3, 99, 6, 60, None},
        Case{7, 99, 7, 0, MaxLevel}}) {
    // The :: is needed because using enum brings in an enumerator that is also called Item.
    db.Update({::Item{.Id = 1, .ItemMasterId = Coin, .Stock = stock}});
    auto way = GetEnhanceRequirementToEnhancableMaxLevel(db, from, 1);
    EXPECT_EQ(way.Level, to) << stock;
    EXPECT_EQ(way.RequiredItemStock, cost) << stock;
    EXPECT_EQ(GetInvalidReasonType(way), reason) << stock;
  }
}

TEST(VolunteerStaffing, AStudentHasOnePlaceAndTheNextEmptyOneFollows) {
  constexpr opt<CharacterRarities> R = CharacterRarities::R;
  Staffing staffing{.Slots = {{{R}, {R}, {R}}}, .Working = {9}};
  auto ids = [&] {
    std::vector<i64> ids;
    for (auto& slot : staffing.Slots) ids.push_back(slot.CharacterId ? *slot.CharacterId : 0);
    return ids;
  };
  staffing.Choose(9);
  EXPECT_THAT(ids(), testing::ElementsAre(0, 0, 0)) << "is on another job";
  staffing.Choose(1);
  EXPECT_EQ(staffing.Editing, 1u);
  staffing.Choose(2);
  staffing.Choose(3);
  EXPECT_THAT(ids(), testing::ElementsAre(1, 2, 3));
  EXPECT_TRUE(IsStaffed(staffing.Slots));
  staffing.Edit(0);
  // Student 3 moves from the last place to the first, where she replaces student 1, and leaves her
  // old place empty.
  staffing.Choose(3);
  EXPECT_THAT(ids(), testing::ElementsAre(3, 2, 0));
  EXPECT_EQ(staffing.Editing, 0u) << "the place that she left was not empty before";
}

TEST(TacticalExercise, AStrongerBossIsAnnouncedOnce) {
  using enum ExerciseDifficulties;
  EXPECT_FALSE(UntoldLevelUp(Normal, TacticDrawFlags::None));
  // RankIn has nothing to do with levels, so it does not hold back the announcement.
  auto hard = UntoldLevelUp(Hard, TacticDrawFlags::RankIn);
  // The next line dereferences the result, so the test has to stop here if it is empty.
  ASSERT_TRUE(hard);
  EXPECT_EQ(hard->PreviousText + hard->NextText, "ノーマルハード");
  EXPECT_FALSE(UntoldLevelUp(Hard, TacticDrawFlags::EnemyLevelUpFirst));
  // The flag belongs to the present difficulty, so the steps between the first and the fourth are
  // not made up for.
  EXPECT_EQ(UntoldLevelUp(Endless, TacticDrawFlags::EnemyLevelUpFirst)->Flag, TacticDrawFlags::EnemyLevelUpFourth);
}

TEST(RankingRewards, APlaceLiesInOneBand) {
  using Row = TacticDamageRankingRewardMaster;
  // The bands hold fractions, while BandOf is given percent: 10 is compared as 0.1 and 20.9 as
  // 0.209.
  std::vector<RankingRewardBand> bands{Row{.MinRanking = 1, .MaxRanking = 10},
                                       Row{.MinRanking = 11, .MaxRankingPercent = 0.1f},
                                       Row{.MinRankingPercent = 0.1f, .MaxRankingPercent = 0.2f},
                                       Row{.MinRankingPercent = 0.2f, .MaxRankingPercent = 0.5f}};
  // Both the place 5 and one percent would fit a band here, and the place decides.
  EXPECT_EQ(BandOf(bands, 5, 1.f), 0);
  EXPECT_EQ(BandOf(bands, {}, 5.f), 1);
  EXPECT_EQ(BandOf(bands, {}, 10.f), 2) << "the one that begins there";
  EXPECT_EQ(BandOf(bands, {}, 20.9f), 3);
  EXPECT_EQ(BandOf(bands, {}, 60.f), -1);
  EXPECT_EQ(BandOf(bands, {}, {}), -1);
}
