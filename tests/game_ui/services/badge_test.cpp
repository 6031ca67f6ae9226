/*
 * Checks when the badge service tells the player that something waits. A test writes master data
 * and the player's own rows into the database, sets the clock, the locked functions, the settings
 * or the server's answers, and then asks for one badge. Badges that depend on the server come as
 * tasks, which ResultOf brings to their result; the others are answered directly. An Update with
 * an Id that already exists replaces that row, which is how most tests go from one situation to
 * the next.
 */
#include "api/endpoints/circle.h"
#include "api/endpoints/home.h"
#include "api/records/character.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/gacha.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/mission.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "api/records/response.h"
#include "api/records/school.h"
#include "api/records/shop.h"
#include "api/records/spot.h"
#include "api/records/story.h"
#include "api/records/vip.h"
#include "game_ui/services/badge_service.h"
#include "tests/game_ui/services/services_test.h"

/// It is noon on the first of May 2024.
struct BadgeTest : ServicesTest {
  IBadgeService& badges = root.Get<IBadgeService>();

  // The item's number serves as both ids, so holding it again replaces the stock instead of adding
  // to it.
  void Hold(i64 item, i64 stock) { db.Update({Item{.Id = item, .ItemMasterId = item, .Stock = stock}}); }
  /// How often the server was asked for this.
  auto Asked(const auto& op) {
    // The space ends the name, so an operation whose longer name begins the same way is not
    // counted.
    return std::ranges::count_if(api.Asked, [&](auto& call) { return call.starts_with(std::string(op.Name) + " "); });
  }
};

TEST_F(BadgeTest, ASurveyIsReasonEnoughToTakeOutThePhone) {
  db.Update({VipRank{.Id = 1, .RewardReceivableAt = InHours(1)}});
  // No answer is prepared for the survey yet, and a question without an answer gives no badge.
  EXPECT_FALSE(ResultOf(badges.HasSmartDeviceBadge()));
  api.Answers(PostApiSurveyOpen, SurveyOpenResult{.IsOpen = true});
  EXPECT_TRUE(ResultOf(badges.HasSmartDeviceBadge()));

  EXPECT_FALSE(badges.CanReceiveVipRankRewards());
  time.Date = InHours(2);
  EXPECT_TRUE(badges.CanReceiveVipRankRewards());
}

TEST_F(BadgeTest, VolunteersWaitUntilNobodyIsAway) {
  // Negative minutes give a start in the future.
  auto ago = [&](int minutes) { return opt<Instant>(time.Date - std::chrono::minutes(minutes)); };
  db.Update({VolunteerMaster{.Id = 1, .MiningMinutes = 30}});
  // There is master data but no Volunteer row for the player, so there is nothing to send anybody
  // to.
  EXPECT_FALSE(badges.HasVolunteerBadge());
  struct {
    opt<Instant> Started;
    i32 Completed;
    bool HasBadge;
  } cases[] = {{{}, 0, true}, {ago(30), 0, false}, {ago(31), 0, true}, {ago(10), 1, true}, {ago(-5), 0, false}};
  db.Update({Volunteer{.Id = 1, .VolunteerMasterId = 1}});
  for (auto& [started, completed, hasBadge] : cases) {
    db.Update({Volunteer{.Id = 2, .VolunteerMasterId = 1, .CompletedCount = completed, .StartedAt = started}});
    EXPECT_EQ(badges.HasVolunteerBadge(), hasBadge) << completed << " " << (time.Date - *started).count();
  }
  // Job 1 has been running for one minute of 30. Job 2 is past its time, but its CompletedCount
  // says that it is settled, so it gives nothing to collect.
  db.Update({Volunteer{.Id = 1, .VolunteerMasterId = 1, .StartedAt = ago(1)},
             Volunteer{.Id = 2, .VolunteerMasterId = 1, .CompletedCount = 1, .StartedAt = ago(31)}});
  EXPECT_FALSE(badges.HasVolunteerBadge()) << "the rewards have been taken";

  db.Update({Volunteer{.Id = 1, .VolunteerMasterId = 1}});
  EXPECT_TRUE(badges.HasVolunteerBadge());
  // Jobs 2 to 6 add up to five completed ones. Job 1 is as idle as before, when one completed job
  // still left it a badge.
  for (i64 id = 2; id < 7; ++id) {
    db.Update({Volunteer{.Id = id, .VolunteerMasterId = 1, .CompletedCount = 1, .StartedAt = ago(1)}});
  }
  EXPECT_FALSE(badges.HasVolunteerBadge()) << "the day has no more jobs";
}

TEST_F(BadgeTest, ExercisesWaitWhileTheyAreOpen) {
  // The limit is found through a chain of rows: the Tactic names group 1 and order 1, that entry
  // names quest 5, the node of quest 5 names location 6, and location 6 allows 3 tries a day. No
  // try has been made, so all 3 remain.
  db.Update({TacticMaster{.Id = 1, .StartDate = InHours(-1), .EndDate = InHours(1), .LastReceiveDate = InHours(3)},
             Tactic{.Id = 1, .TryCycleQuestGroupNumber = 1, .TryCycleQuestOrder = 1},
             TacticCycleQuestMaster{.Id = 1, .QuestMasterId = 5, .GroupNumber = 1, .Order = 1},
             LocationNodeMaster{.Id = 1, .LocationMasterId = 6, .QuestMasterId = 5},
             LocationMaster{.Id = 6, .DailyTryCount = 3}});
  EXPECT_TRUE(badges.IsRemainingTacticChallengeCount());
  functions.Locked = {UnlockFunctionTypes::Tactic};
  EXPECT_FALSE(badges.IsRemainingTacticChallengeCount());
  functions.Locked.clear();
  // Two hours is past EndDate but before LastReceiveDate, so rewards may still be fetched while
  // fighting is over.
  time.Date = InHours(2);
  EXPECT_FALSE(badges.IsRemainingTacticChallengeCount()) << "nobody fights any more";
}

TEST_F(BadgeTest, FiveDatesADay) {
  auto badge = [&](i32 count, std::vector<i64> offered) {
    db.Update({SpotDaily{.Id = 1, .Count = count, .DailyUSpotCharacterIds = offered}});
    return badges.HasSpotBadge();
  };
  // Without a SpotDaily row there is no badge. After that, four dates leave one open and five
  // leave none, and a day on which nobody is offered gives none either.
  EXPECT_FALSE(badges.HasSpotBadge());
  EXPECT_TRUE(badge(4, {7}));
  EXPECT_FALSE(badge(5, {7}));
  EXPECT_FALSE(badge(0, {}));
  functions.Locked = {UnlockFunctionTypes::Spot};
  EXPECT_FALSE(badge(0, {7}));
}

TEST_F(BadgeTest, ALinkGrowsWhenItsLeadersAreThere) {
  // Going beyond level 100 costs two of item 7. The first leader already stands at 100, so the
  // second one decides.
  db.Update({LevelLinkLimitBreakMaster{.Id = 1, .Level = 100, .ItemMasterId1 = 7, .Quantity1 = 2},
             LevelLinkSyncLevel{.Id = 1, .Level = 100}});
  auto badge = [&](bool isLock, i32 upper, i32 weakest) {
    db.Update({LevelLink{.Id = 1, .MaxLevel = 100, .UpperLevel = upper, .IsLock = isLock},
               LevelLinkSyncLevel{.Id = 2, .Level = weakest}});
    return badges.HasLevelLinqBadge();
  };
  EXPECT_FALSE(badge(false, 120, 100));  // cannot be paid
  Hold(7, 2);
  EXPECT_TRUE(badge(false, 120, 100));
  // One leader at 99 is below the MaxLevel of 100 and holds the link back. With IsLock set, the
  // same 99 no longer matters.
  EXPECT_FALSE(badge(false, 120, 99));
  EXPECT_TRUE(badge(true, 120, 99));
  // UpperLevel equals MaxLevel, so there is no room left to grow.
  EXPECT_FALSE(badge(true, 100, 99));
}

TEST_F(BadgeTest, PresentsCountMoreForThoseWhoLikeThem) {
  using enum CharacterRarities;
  // Level 4 needs 40 points, and SrPlus ends at level 5. Item 7 gives 10 points, or 20 to
  // character 1, who has it as a favourite.
  db.Update({CharacterMaster{.Id = 1, .DefaultRarity = Sr}, CharacterMaster{.Id = 2, .DefaultRarity = Sr},
             CharacterAffectionLimitMaster{.Id = 1, .DefaultRarity = Sr, .Rarity = SrPlus, .MaxAffectionLevel = 5},
             CharacterAffectionLevelMaster{.Id = 1, .AffectionLevel = 4, .PointToLevelUp = 40},
             CharacterAffectionLevelMaster{.Id = 2, .AffectionLevel = 5, .PointToLevelUp = 40},
             CharacterAffectionPointMaster{.Id = 1, .ItemMasterId = 7, .NormalPoint = 10, .FavoritePoint = 20},
             CharacterFavoriteAffectionItemMaster{.Id = 1, .CharacterMasterId = 1, .ItemMasterId = 7}});
  Hold(7, 3);
  Character character{.CharacterMasterId = 1, .CharacterRarity = SrPlus, .AffectionLevel = 4};
  // Three presents at 20 points make 60, more than the 40 needed.
  EXPECT_TRUE(badges.HasAffectionLevelUpBadge(character));
  character.CharacterMasterId = 2;
  // For character 2 the same three make only 30. The 10 points she gets below bring her to exactly
  // 40, which is enough.
  EXPECT_FALSE(badges.HasAffectionLevelUpBadge(character));
  character.AffectionLevelPoint = 10;
  EXPECT_TRUE(badges.HasAffectionLevelUpBadge(character));
  character.AffectionLevel = 5;
  EXPECT_TRUE(badges.IsMaxAffectionLevel(character));
  // At the highest level the presents in stock no longer count.
  EXPECT_FALSE(badges.HasAffectionLevelUpBadge(character));
}

TEST_F(BadgeTest, StoriesWaitUntilTheyAreRead) {
  // Episode 10 opens at affection level 3 and the character has 2. Episode 20 belongs to a memory,
  // so it must not show up among the character episodes.
  db.Update({CharacterMaster{.Id = 1, .CharacterBaseMasterId = 6},
             Character{.Id = 1, .CharacterMasterId = 1, .AffectionLevel = 2},
             EpisodeMaster{.Id = 10, .CharacterMasterId = 1}, EpisodeMaster{.Id = 20, .MemoryMasterId = 3},
             CharacterEpisodeUnlockConditionMaster{.Id = 1, .EpisodeMasterId = 10, .AffectionLevel = 3}});
  EXPECT_FALSE(badges.HasViewableUnreadCharacterEpisodes());
  db.Update({Character{.Id = 1, .CharacterMasterId = 1, .AffectionLevel = 3}});
  EXPECT_TRUE(badges.HasViewableUnreadCharacterEpisodes());
  db.Update({Episode{.Id = 1, .EpisodeMasterId = 10, .IsRead = true}});
  EXPECT_FALSE(badges.HasViewableUnreadCharacterEpisodes());

  // Masters 2 and 3 share base 7. The player only owns style 3, while the episode is attached to
  // style 2.
  db.Update({CharacterMaster{.Id = 2, .CharacterBaseMasterId = 7}, CharacterMaster{.Id = 3, .CharacterBaseMasterId = 7},
             Character{.Id = 2, .CharacterMasterId = 3, .AffectionLevel = 3},
             EpisodeMaster{.Id = 11, .CharacterMasterId = 2},
             CharacterEpisodeUnlockConditionMaster{.Id = 2, .EpisodeMasterId = 11, .AffectionLevel = 3}});
  EXPECT_TRUE(badges.HasViewableUnreadCharacterEpisodes()) << "any style of hers opens it";

  EXPECT_FALSE(badges.HasViewableUnreadMemoryEpisodes());
  // Owning the memory is enough here; no condition row is needed for episode 20.
  db.Update({Memory{.Id = 1, .MMemoryId = 3}});
  EXPECT_TRUE(badges.HasViewableUnreadMemoryEpisodes());
  db.Update({Episode{.Id = 2, .EpisodeMasterId = 20, .IsRead = true}});
  EXPECT_FALSE(badges.HasViewableUnreadMemoryEpisodes());
}

TEST_F(BadgeTest, MissionsOpenDayByDay) {
  // The group began 48 hours ago and its first day counts as 1, so today is day 3. Mission 40 is
  // cleared but belongs to day 4, and its reward stays hidden until then.
  db.Update({GradualMissionGroup{.Id = 1, .GradualMissionGroupMasterId = 5, .StartDate = InHours(-48)},
             GradualMissionMaster{.Id = 3, .GradualMissionGroupMasterId = 5, .Days = 3},
             GradualMissionMaster{.Id = 4, .GradualMissionGroupMasterId = 5, .Days = 4},
             MissionMaster{.Id = 30, .GradualMissionMasterId = 3}, MissionMaster{.Id = 40, .GradualMissionMasterId = 4},
             Mission{.Id = 1, .MissionMasterId = 40, .ClearedStageOrder = 1}});
  auto badge = [&] { return badges.HasGradualMissionBadge(db.GradualMissionGroups[1]); };
  EXPECT_FALSE(badge());
  db.Update({Mission{.Id = 2, .MissionMasterId = 30, .ClearedStageOrder = 1}});
  EXPECT_TRUE(badge());
  // The stage received has caught up with the stage cleared, so nothing is left to take.
  db.Update({Mission{.Id = 2, .MissionMasterId = 30, .ClearedStageOrder = 1, .RewardReceivedStageOrder = 1}});
  EXPECT_FALSE(badge());
  // On the fourth day mission 40 opens, and the reward that was ready all along gives the badge.
  time.Date = InHours(24);
  EXPECT_TRUE(badge());
  // An empty group has no missions and is answered with false.
  EXPECT_FALSE(badges.HasGradualMissionBadge({}));
}

TEST_F(BadgeTest, ItemsAreUsedInTheirNumber) {
  auto badge = [&](opt<i32> required, i64 stock) {
    db.Update({ItemMaster{.Id = 7, .Category = ItemCategories::Consume, .ConsumeRequiredQuantity = required}});
    Hold(7, stock);
    return badges.CanConsumeItem();
  };
  EXPECT_TRUE(badge(3, 3));
  EXPECT_FALSE(badge(3, 2));
  // Items that are used one at a time give no badge, whatever the stock, and neither do those
  // without a required quantity.
  EXPECT_FALSE(badge(1, 9));
  EXPECT_FALSE(badge({}, 9));
}

TEST_F(BadgeTest, ABannerIsNewUntilThePlayerHasLooked) {
  auto gacha = [&](i64 id, opt<Instant> start, opt<Instant> end) {
    db.Update({GachaMaster{.Id = id, .Type = GachaTypes::PickUp, .StartDate = start, .EndDate = end}});
  };
  // Banner 2 has to win. Banner 3 has not begun, banner 4 ends at this very moment and so is over,
  // and banner 5, which began last of those open, has no end and is passed over.
  gacha(1, InHours(-5), InHours(5));
  gacha(2, InHours(-3), InHours(5));
  gacha(3, InHours(1), InHours(5));
  gacha(4, InHours(-2), time.Date);
  gacha(5, InHours(-1), {});
  auto latest = [&] { return badges.GetLatestGachaStartDate(GachaTypes::PickUp); };
  EXPECT_EQ(latest(), opt<Instant>(InHours(-3)));
  // The last look was before banner 2 began, so it is still new. A look at the exact time of its
  // start is enough to make it old.
  settings.Kept->Gacha.LastViewedAt = StoredDate{InHours(-4)};
  EXPECT_EQ(latest(), opt<Instant>(InHours(-3)));
  settings.Kept->Gacha.LastViewedAt = StoredDate{InHours(-3)};
  EXPECT_EQ(latest(), opt<Instant>());
}

TEST_F(BadgeTest, TheShopShowsWhatIsFreeNewOrAboutToGo) {
  using enum ShopProductCategories;
  struct {
    const char* What;
    ShopProductMaster Product;
    bool IsBought, IsSeen, HasBadge;
    // Only a purchase of the day before needs another value; the others were made an hour ago.
    int HoursAgo = 1;
  } cases[] = {
      {"new", {}, false, false, true},
      {"seen", {}, false, true, false},
      {"free", {.IsFree = true}, false, true, true},
      {"free, and taken today", {.DailyLimit = 1, .IsFree = true}, true, false, false},
      {"free, and taken yesterday", {.DailyLimit = 1, .IsFree = true}, true, true, true, 24},
      {"ends today", {.EndDate = InHours(23)}, true, true, true},
      {"ends today, and is sold out", {.EndDate = InHours(23), .DailyLimit = 1}, true, true, false},
      {"over", {.EndDate = time.Date}, false, false, false},
      {"starts now", {.StartDate = time.Date}, false, false, true},
      {"starts soon", {.StartDate = InHours(1)}, false, false, false},
      {"behind another", {.IsFree = true, .BeforeShopProductMasterId = 9}, false, false, false},
  };
  for (auto& [what, product, isBought, isSeen, hasBadge, hoursAgo] : cases) {
    // Every case uses Id 1, so the purchase and the look of the case before have to be deleted, or
    // they would count for this one.
    db.Update({}, {DeletedDataObject{"ShopProduct", 1}, DeletedDataObject{"ViewedShopProduct", 1}});
    product.Id = 1;
    product.Category = Daily;
    db.Update({product});
    if (isBought)
      db.Update({ShopProduct{.Id = 1, .ShopProductMasterId = 1, .BoughtDate = InHours(-hoursAgo), .BoughtCount = 1}});
    if (isSeen) db.Update({ViewedShopProduct{.Id = 1, .ShopProductMasterId = 1}});
    EXPECT_EQ(badges.HasShopBadge(), hasBadge) << what;
    EXPECT_EQ(badges.HasShopBadgeFromShopProductCategories(Daily), hasBadge) << what;
    // Must agree with the badge for free products and be false for all others, even if those have
    // a badge for another reason.
    EXPECT_EQ(HasFreeShopProduct(db, time), product.IsFree && hasBadge) << what;
  }
  // Replaces the product of the last case. A QuestPass is left out of the badge for the whole shop
  // and only counts when its own category is asked for.
  db.Update({ShopProductMaster{.Id = 1, .Category = QuestPass, .StartDate = InHours(-1)}});
  EXPECT_FALSE(badges.HasShopBadge());
  EXPECT_TRUE(badges.HasShopBadgeFromShopProductCategories(QuestPass));

  EXPECT_TRUE(badges.IsShopNewLineup());
  // The product started an hour ago. A look at that same moment makes the lineup old, and one from
  // an hour earlier leaves it new.
  settings.Kept->Shop.LastViewedAt = StoredDate{InHours(-1)};
  EXPECT_FALSE(badges.IsShopNewLineup());
  settings.Kept->Shop.LastViewedAt = StoredDate{InHours(-2)};
  EXPECT_TRUE(badges.IsShopNewLineup());
}

TEST_F(BadgeTest, TheServersAnswerHoldsUntilAScreenKnowsBetter) {
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.Status = CircleCurrentStatuses::None});
  EXPECT_FALSE(ResultOf(badges.HasReceivedCircleInvitation()));  // no answer, so it is asked again
  api.Answers(GetApiCircleInvitations, {CircleResult{}});
  EXPECT_TRUE(ResultOf(badges.HasReceivedCircleInvitation()));
  EXPECT_TRUE(ResultOf(badges.HasReceivedCircleInvitation()));
  // One question went unanswered and one was answered; the third call took the answer that was
  // kept.
  EXPECT_EQ(Asked(GetApiCircleInvitations), 2);
  badges.UpdateReceivedCircleInvitation(false);
  EXPECT_FALSE(ResultOf(badges.HasReceivedCircleInvitation()));
  EXPECT_EQ(Asked(GetApiCircleInvitations), 2);

  // An empty value forgets the kept answer, so the next call has to ask the server again.
  badges.UpdateReceivedCircleInvitation({});
  auto asking = badges.HasReceivedCircleInvitation();
  badges.UpdateReceivedCircleInvitation(false);  // the player refused them meanwhile
  // The prepared answer still contains an invitation, but what the screen reported while the
  // question was under way takes precedence.
  EXPECT_FALSE(ResultOf(asking));
  EXPECT_FALSE(ResultOf(badges.HasReceivedCircleInvitation()));
  // After five minutes the kept value has run out and the server is asked again.
  time.Date = time.Date + std::chrono::minutes(5);
  EXPECT_TRUE(ResultOf(badges.HasReceivedCircleInvitation())) << "another one has come";
}

/// As where a line hangs while the player looks around.
TEST_F(BadgeTest, OfAnswersThatAreLostTogetherOneCounts) {
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.Status = CircleCurrentStatuses::None});
  std::vector<Task<bool>> asking;
  // All five are started before any is awaited, so none can use the answer of another and each
  // sends its own question.
  for (int i = 0; i < 5; ++i) asking.push_back(badges.HasReceivedCircleInvitation());
  for (auto& asked : asking) EXPECT_FALSE(ResultOf(asked));
  EXPECT_EQ(Asked(GetApiCircleInvitations), 5);
  api.Answers(GetApiCircleInvitations, {CircleResult{}});
  // Five losses at once count as a single one, so half a minute is enough before the server is
  // asked again.
  time.Date = time.Date + std::chrono::seconds(30);
  EXPECT_TRUE(ResultOf(badges.HasReceivedCircleInvitation()));
}

/// They cannot accept, and the server takes a list that was asked for as read.
TEST_F(BadgeTest, MembersAreOnlyToldOfANewInvitation) {
  // An invitation is ready on the list, so a false below can only come from the status.
  api.Answers(GetApiCircleInvitations, {CircleResult{}});
  for (auto [status, hasBadge] :
       {std::pair(CircleCurrentStatuses::NewInvited, true), {CircleCurrentStatuses::Joined, false}}) {
    api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.Status = status});
    EXPECT_EQ(ResultOf(badges.HasReceivedCircleInvitation()), hasBadge) << name_of(status);
    // Goes past the time for which an answer is kept, so the second status is really fetched.
    time.Date = time.Date + std::chrono::minutes(5);
  }
  EXPECT_EQ(Asked(GetApiCircleInvitations), 0);
}

TEST_F(BadgeTest, OnlySomeRankingsGiveRewardsForGoals) {
  using enum RankingGroupCategories;
  struct {
    RankingGroupCategories Category;
    opt<RankingAttributes> Attribute;
    bool IsReceived, IsSimulatorOpen, HasBadge;
  } cases[] = {
      {Maze, {}, false, true, true},
      {Maze, {}, true, true, false},
      {Tactical, {}, false, true, false},
      {Simulation, RankingAttributes::Shy, false, true, true},
      {Simulation, RankingAttributes::Shy, false, false, false},
      {Simulation, RankingAttributes::All, false, false, true},
  };
  for (auto& [category, attribute, isReceived, isSimulatorOpen, hasBadge] : cases) {
    functions.Locked.clear();
    if (!isSimulatorOpen) functions.Locked = {UnlockFunctionTypes::AttributeBattleSimulator};
    RankingResult ranking{.RankingCategory = category, .Attribute = attribute};
    ranking.RankingGoals = {RankingGoal{.IsAchieved = true, .IsReceivedReward = isReceived}};
    api.Answers(GetApiRankings, {ranking});
    // Without this the answer kept from the case before would be returned again.
    badges.ClearRankingRewardsBadge();
    EXPECT_EQ(ResultOf(badges.CanReceiveRankingRewards()), hasBadge) << name_of(category);
  }
}

TEST_F(BadgeTest, ACirclesPlaceInABattleIsPaidOnce) {
  // Forgets the kept answer first, so each call judges the present state.
  auto badge = [&] {
    badges.ClearCircleBattleRewardsBadge();
    return ResultOf(badges.CanReceiveCircleBattleRewards());
  };
  EXPECT_FALSE(badge());
  // The quests closed an hour ago and the event lasts nine more: the battle is no longer open, but
  // its rewards can still be fetched.
  db.Update({EventMaster{.Id = 1,
                         .Type = EventTypes::CircleBattle,
                         .StartDate = InHours(-9),
                         .QuestCloseDate = InHours(-1),
                         .EndDate = InHours(9)},
             CircleBattleMaster{.Id = 2, .EventMasterId = 1},
             CircleBattleRankingRewardMaster{.Id = 3, .CircleBattleMasterId = 2},
             CircleBattleRankingRewardMaster{.Id = 4, .CircleBattleMasterId = 2}});
  EXPECT_FALSE(badges.IsOpenCircleBattle());
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.Status = CircleCurrentStatuses::Pending});
  EXPECT_FALSE(badge());
  // Somebody whose request is pending is no member, so the server is not even asked about the
  // battle.
  EXPECT_EQ(Asked(PostApiCircleBattleGet), 0);

  // A member whom another circle invites is still one.
  api.Answers(GetApiCircleCurrentStatus, CircleCurrentStatusResult{.Status = CircleCurrentStatuses::NewInvited});
  api.Answers(PostApiCircleBattleGet, CircleBattleResult{});
  EXPECT_TRUE(badge());
  EXPECT_TRUE(ResultOf(badges.HasJoinedCircle()));
  // One received reward of this battle is enough to end the badge, although reward 3 has no such
  // row.
  db.Update({CircleBattleRankingReward{.Id = 1, .CircleBattleRankingRewardMasterId = 4}});
  EXPECT_FALSE(badge());
  // The server reports something to receive, and that gives a badge even though the ranking reward
  // has been taken.
  api.Answers(PostApiCircleBattleGet, CircleBattleResult{.ReceivedThingExists = true});
  EXPECT_TRUE(badge());
}
