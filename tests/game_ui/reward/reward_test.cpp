/*
 * Checks the windows that show rewards: the one for things just received and the one with titled
 * rows. The fixture registers the real icons and windows but passes its own TestDetails as the
 * navigator for details, so pressing an icon leaves a note there instead of opening another
 * window. Each test opens a window, looks at its texts and positions, and where it closes it,
 * checks that the task has ended.
 */
#include "game_ui/reward/reward.h"

#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/shop.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/icons/icons.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

// Keeps the kind of icon and where the player came from, in the order of the presses, and finishes
// at once.
struct TestDetails : IIconDetailNavigator {
  std::vector<std::pair<IconTypes, JumpTypes>> Opened;
  Task<> OpenDetailWindow(IconArgs icon, IconDetailOptions options) override {
    Opened.emplace_back(icon.Type(), options.JumpFrom);
    co_return;
  }
};

struct RewardTest : ScreenTest {
  TestDetails details;
  RewardTest() {
    RegisterIcons(root);
    RegisterReward(root);
    root.ExistingAs<IIconDetailNavigator>(details);
    db.Update({
        ItemMaster{.Id = 7, .Name = "ひらめきノート", .AssetId = "10001"},
        MemoryMaster{.Id = 8, .Name = "夕暮れの帰り道", .AssetId = "10001"},
        PaidGem{.Id = 1, .Gem = 500},
        PaidGem{.Id = 2, .Gem = 1000},
    });
  }
};

}  // namespace

TEST_F(RewardTest, WhatWasReceivedIsShownAndExplained) {
  auto closed = OpenRewardModalWindow(
      Navigator(), {.ReceivedThings = {ReceivedThing{.Type = ThingTypes::Memory, .Id = 8, .Quantity = 1},
                                       ReceivedThing{.Type = ThingTypes::PaidGem, .Quantity = 60}},
                    .RewardMasters = {RewardMaster{.ThingType = ThingTypes::PaidGem, .ThingQuantity = 40}},
                    .From = JumpTypes::Shop});
  Pass();
  EXPECT_EQ(TextOf("message"), "以下の報酬を獲得しました");
  // The store already includes what was received, so the stock before is worked out backwards:
  // 1,500 - 60 = 1,440. The 40 from the reward master are not subtracted as well.
  EXPECT_EQ(TextOf("currencyCard/beforeStockText"), "1,440");
  EXPECT_THAT(TextOf("currencyCard/afterStockText"), testing::EndsWith(">1,500"));
  EXPECT_FALSE(Hand::Find("reward#2"));
  Tap("reward");
  // The origin given to the reward window must be passed on to the details.
  EXPECT_THAT(details.Opened, ElementsAre(Pair(IconTypes::Memory, JumpTypes::Shop)));
  Tap("OkButton");
  EXPECT_TRUE(closed.IsDone());
}

TEST_F(RewardTest, WhatTheBagHasNoRoomForIsFoundAmongThePresents) {
  // The same item arrives in two parts, and only the second went to the inbox. One such part is
  // enough for the message to mention it.
  ReceivedThing notes{.Type = ThingTypes::Item, .Id = 7, .Quantity = 10}, more = notes;
  more.SentInbox = true;
  auto closed = OpenRewardModalWindow(Navigator(), {.ReceivedThings = {notes, more}});
  Pass();
  EXPECT_THAT(TextOf("message"), testing::HasSubstr("プレゼントBOX"));
}

TEST_F(RewardTest, TitledRowsOpenAtTheFirstThatMattersNow) {
  IconArgs icon{.MainArgs = IconItemArgs{.MasterId = 7, .AssetId = "10001"}};
  // This row is marked but has no rewards. It is dropped from the list, so its mark must not
  // decide where the list opens.
  std::vector<TitledRewardWindowArgs::Row> rows{{.Title = "何もない", .MarkedText = "NEXT"}};
  for (int i = 0; i < 20; ++i) rows.push_back({.Title = std::to_string(i), .RewardItems = {icon}});
  // Without the empty row this becomes index 10 of the 20 that are shown, far enough down that the
  // list has to scroll.
  rows[11].MarkedText = "NEXT";
  auto closed = OpenTitledRewardWindow(Navigator(), {.Title = "報酬", .Rewards = rows});
  Pass();
  EXPECT_EQ(Hand::Find("scrollView").Get("count").AsWhole(), 20);
  auto shown = Hand::Find("scrollView").Get("contentY").AsNumber();
  EXPECT_GT(shown, 1000);
  Tap("titledReward#1/icon");
  EXPECT_EQ(details.Opened.size(), 1);
  Hand::Back();
  Pass();
  EXPECT_TRUE(closed.IsDone());
}
