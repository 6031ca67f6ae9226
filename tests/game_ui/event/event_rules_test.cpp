/*
 * Checks which stages of an event are open, what their locks say and when an event carries a
 * badge. The fixture builds the maps once, and Stand then moves the player along them. Stages and
 * Challenges turn the cells into short strings, so one comparison shows progress, badge and lock
 * together. Dates are passed by moving the fixture's clock.
 */
#include "game_ui/event/event_rules.h"

#include "api/records/all.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "tests/game_ui/fixture/screen_test.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;

/// Two events: one with a story, whose map has five places, and a challenge with four stages and three tries a day.
struct EventRulesTest : ScreenTest {
  TestFunctions functions;
  EventRules* rules;
  static constexpr i64 Story = 1, Challenge = 2;

  EventRulesTest() {
    root.ExistingAs<IUnlockFunctionService>(functions);
    root.Single<IconArgsFromThing>();
    root.Single<EventRules>();
    rules = &root.Get<EventRules>();
    auto later = opt<Instant>(time.Date + std::chrono::days(2));
    db.Update({EventMaster{.Id = Story, .EventGroupMasterId = 1, .Type = EventTypes::NewStory},
               ChapterMaster{.Id = 1, .Title = "2章1節"}, ChapterMaster{.Id = 2, .Title = "2章2節"},
               LocationUnlockPointMaster{.Id = 1, .EventMasterId = Story},
               QuestMaster{.Id = 12, .IsRepeatAllowed = false}, QuestMaster{.Id = 13, .IsRepeatAllowed = true},
               LocationMaster{.Id = 1, .EventMasterId = Story}});
    // The id is also the sequence, and each place after the first requires the one before it.
    // Stand(1, 3) therefore means that places 1 to 3 are cleared.
    auto place = [this](LocationNodeMaster node) {
      node.LocationMasterId = 1;
      node.Sequence = i32(node.Id);
      if (node.Id > 1) node.PreviousNodeId = node.Id - 1;
      db.Update({node});
    };
    place({.Id = 1, .ChapterMasterId = 1, .EpisodeMasterId = 5});
    place({.Id = 2, .ChapterMasterId = 1, .QuestMasterId = 12});
    place({.Id = 3, .ChapterMasterId = 1, .QuestMasterId = 13});
    place({.Id = 4, .ChapterMasterId = 1, .QuestMasterId = 13});
    // The one place with two conditions of its own, a date and 60 points, on top of the place
    // before it.
    place({.Id = 5, .ChapterMasterId = 2, .EpisodeMasterId = 6, .UnlockDate = later, .RequiredUnlockPoint = 60});
    db.Update({EventMaster{.Id = Challenge, .EventGroupMasterId = 2, .Type = EventTypes::Challenge},
               LocationMaster{.Id = 2, .EventMasterId = Challenge, .DailyTryCount = 3}});
    // Just the fourth stage has a date, so the first three depend on order and tries alone.
    for (i32 stage = 1; stage <= 4; ++stage) {
      db.Update({QuestMaster{.Id = 20 + stage}, LocationNodeMaster{.Id = 20 + stage,
                                                                   .LocationMasterId = 2,
                                                                   .Sequence = stage,
                                                                   .QuestMasterId = 20 + stage,
                                                                   .UnlockDate = stage == 4 ? later : opt<Instant>()}});
    }
  }
  // The record's id is the map, so another call replaces the earlier standing instead of adding a
  // second one.
  void Stand(i64 map, i32 cleared, i32 triesToday = 0) {
    db.Update({Location{.Id = map, .LocationMasterId = map, .ClearedSequence = cleared, .DailyTryCount = triesToday}});
  }
  /// What stands on the stages; "!" is the next one, "+" a cleared one.
  std::vector<std::string> Stages(i64 chapter) {
    std::vector<std::string> shown;
    for (auto& cell : rules->StoryStages(Story, chapter)) {
      shown.push_back(cell.ChapterText + (cell.Cleared ? "+" : "") + (cell.HasBadge ? "!" : "") + cell.LockText);
    }
    return shown;
  }
  std::vector<std::string> Challenges() {
    std::vector<std::string> shown;
    for (auto& cell : rules->ChallengeStages(Challenge)) {
      // A cleared stage shows "+" even if it were new as well. The lock is added in either case.
      shown.push_back((cell.IsCleared ? "+" : cell.IsNew ? "!" : "") + cell.LockText);
    }
    return shown;
  }
};

TEST_F(EventRulesTest, StoriesOpenInTheirOrderByDateAndByPoints) {
  EXPECT_THAT(Stages(1), ElementsAre("!", "1節1話前のステージクリアで解放", "1節2話前のステージクリアで解放",
                                     "1節3話前のステージクリアで解放"));
  Stand(1, 3);
  // Place 2 has a quest that may not be repeated and is marked as done. Place 3 may be repeated,
  // so it is cleared without such a note.
  EXPECT_THAT(Stages(1), ElementsAre("+", "1節1話+クリア済み", "1節2話+", "1節3話!"));
  Stand(1, 4);
  // Clearing place 4 removes the lock of order, and the date and the points remain, one to a line.
  // The date itself depends on the clock, so only the end is compared.
  EXPECT_THAT(Stages(2), ElementsAre(testing::EndsWith("開催予定\n解放ポイントを60獲得")));
  time.Date = time.Date + std::chrono::days(3);
  // Three days on, the date two days ahead has passed and the points alone are missing.
  EXPECT_THAT(Stages(2), ElementsAre("2節1話解放ポイントを60獲得"));
  EXPECT_FALSE(rules->StoryOf(Story).HasBadge);
  db.Update({LocationUnlockPoint{.Id = 1, .LocationUnlockPointMasterId = 1, .Quantity = 60}});
  // Exactly 60 points are enough, and the badge of the whole story appears with that of its stage.
  EXPECT_THAT(Stages(2), ElementsAre("2節1話!"));
  EXPECT_TRUE(rules->StoryOf(Story).HasBadge);
}

TEST_F(EventRulesTest, ChallengesAreTriedInTheirOrderSoManyTimesADay) {
  auto dated = testing::EndsWith("に解放");
  EXPECT_THAT(Challenges(), ElementsAre("!", "前のステージクリアで解放", "前のステージクリアで解放", dated));
  Stand(2, 1, 2);
  EXPECT_THAT(Challenges(), ElementsAre("+", "!", "前のステージクリアで解放", dated));
  Stand(2, 1, 3);
  // With three of three tries used, the next stage keeps its mark but is locked. On stage 3 the
  // missing tries are told instead of the order, while stage 4 still tells its date.
  EXPECT_THAT(Challenges(), ElementsAre("+", "!挑戦回数不足", "挑戦回数不足", dated));
  Stand(2, 1, 5);
  EXPECT_EQ(rules->ProgressOf(Challenge).TriesLeft, opt<i32>(0)) << "never below none";
}

TEST_F(EventRulesTest, AChallengeIsMarkedWhileItsNextStageIsOpen) {
  constexpr i64 BeforeIt = 3;
  auto begun = opt<Instant>(time.Date - std::chrono::days(1));
  // This replaces the fixture's challenge to give it a start date. The other event of the group
  // has a single place, which Stand(3, 1) clears.
  db.Update({EventMaster{.Id = Challenge, .EventGroupMasterId = 2, .Type = EventTypes::Challenge, .StartDate = begun},
             EventMaster{.Id = BeforeIt, .EventGroupMasterId = 2, .Type = EventTypes::EventQuest, .StartDate = begun},
             LocationMaster{.Id = 3, .EventMasterId = BeforeIt, .Type = LocationTypes::EventQuestNormal},
             LocationNodeMaster{.Id = 31, .LocationMasterId = 3, .Sequence = 1}});
  Stand(3, 1);
  // After two stages the third is next and open. After three it is the fourth, which opens in two
  // days, so the badge goes.
  for (auto [cleared, hasBadge] : {std::pair(2, true), {3, false}}) {
    Stand(2, cleared);
    EXPECT_EQ(rules->ChallengeEvents(2).front().HasBadge, hasBadge) << cleared;
  }
}

TEST_F(EventRulesTest, FeaturesTellHowFarTheirMissionIs) {
  // The total is the highest stage order, 5. It is neither the number of stages, 2, nor the order
  // of the one stored last.
  db.Update({MissionMaster{.Id = 1, .EventGroupMasterId = 1, .JumpType = JumpTypes::CircleBattle},
             MissionStageMaster{.Id = 1, .MissionMasterId = 1, .MissionStageOrder = 5},
             MissionStageMaster{.Id = 2, .MissionMasterId = 1, .MissionStageOrder = 2},
             Mission{.Id = 1, .MissionMasterId = 1, .RewardReceivedStageOrder = 3}});
  auto feature = rules->Feature(JumpTypes::CircleBattle, 1, false);
  EXPECT_EQ(feature.ProgressText, "<size=36>3</size>/5");
  EXPECT_EQ(feature.TriggerDescriptionText, "サークルに所属していません");
  EXPECT_FALSE(rules->Feature(JumpTypes::CircleBattle, 1, true).IsLock);
  // A feature without a mission shows zeros and does not fail.
  EXPECT_EQ(rules->Feature(JumpTypes::Maze, 1, true).ProgressText, "<size=36>0</size>/0");
}
