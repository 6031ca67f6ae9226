/*
 * Opens the detail window of an item over a small in-memory database and checks where its list of
 * places leads. The fixture registers icons and item detail, puts a recording jump helper into the
 * container and then fetches the navigator under test. Both tests work on what Open returns: a
 * task that is done once the window has closed. Jumps end up in the recorder and refusals as
 * toasts, so a tap is judged by which of the two has grown.
 */
#include "game_ui/item_detail/item_detail.h"

#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/tutorial.h"
#include "game_ui/icons/icons.h"
#include "game_ui/services/jump_helper.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::FieldsAre;

namespace {

struct ItemDetailTest : ScreenTest {
  TestJumps jumps;
  IIconDetailNavigator* details{};

  ItemDetailTest() {
    RegisterIcons(root);
    RegisterItemDetail(root);
    root.ExistingAs<IJumpHelper>(jumps);
    details = &root.Get<IIconDetailNavigator>();
    // Rows built here belong to group 3; the group of item 9 gets its own row below.
    auto place = [](i64 id, i32 order, text name, opt<JumpTypes> jump, opt<i64> target = {}) {
      return ItemAcquisitionLocationMaster{.Id = id,
                                           .ItemAcquisitionLocationGroupMasterId = 3,
                                           .Order = order,
                                           .Location = std::move(name),
                                           .JumpType = jump,
                                           .JumpTargetId = target};
    };
    // Order, not Id, decides the row on screen: location#0 is the shop, #1 the presents, #2 the
    // login bonus without a jump and #3 the maze. Item 8 names no group, and the one place of item
    // 9 leads to an event that ended an hour ago.
    db.Update({
        ItemMaster{.Id = 7, .Name = "ひらめきノート", .AssetId = "10001", .ItemAcquisitionLocationGroupMasterId = 3},
        ItemMaster{.Id = 8, .Name = "思い出", .AssetId = "10001"},
        ItemAcquisitionLocationGroupMaster{.Id = 3},
        place(1, 3, "ログインボーナス", {}),
        place(2, 1, "ショップ", JumpTypes::Shop),
        place(4, 2, "プレゼント", JumpTypes::ItemList, 40),
        place(5, 4, "メイズ", JumpTypes::Maze),
        ItemMaster{.Id = 9, .Name = "メダル", .AssetId = "10001", .ItemAcquisitionLocationGroupMasterId = 4},
        ItemAcquisitionLocationGroupMaster{.Id = 4},
        ItemAcquisitionLocationMaster{
            .Id = 6, .ItemAcquisitionLocationGroupMasterId = 4, .JumpType = JumpTypes::EventTop, .JumpTargetId = 9},
        EventGroupMaster{.Id = 9, .EndDate = root.Get<IAdjustedTime>().Now() - std::chrono::hours(1)},
        UnlockFunctionMaster{.Id = 1, .UnlockFunctionType = UnlockFunctionTypes::Maze},
        UnlockFunctionTriggerMaster{.Id = 1, .UnlockFunctionMasterId = 1, .Description = "第1章をクリアすると解放"},
        User{.Id = 1, .IsTutorialCompleted = true},
    });
  }

  // The return quantity is 5 throughout, so a recorded jump must carry 5 as its last field.
  Task<> Open(i64 item, JumpTypes from = {}) {
    auto opened = details->OpenDetailWindow({.MainArgs = IconItemArgs{.MasterId = item}},
                                            {.JumpFrom = from, .ReturnQuantity = 5});
    Pass();
    return opened;
  }
};

}  // namespace

TEST_F(ItemDetailTest, PlacesLeadOnBackOrTellWhyNot) {
  auto opened = Open(7, JumpTypes::Shop);
  EXPECT_EQ(TextOf("nameText"), "ひらめきノート");
  Tap("tab#1");
  EXPECT_EQ(TextOf("location#1/name"), "プレゼント");
  Tap("location#1");
  EXPECT_THAT(jumps.Made, ElementsAre(FieldsAre(JumpTypes::ItemList, 40, testing::_, 5)));
  Tap("location#3");
  EXPECT_EQ(toasts.Texts.size(), 1);
  // The window was opened from the shop, so the shop's own row closes it instead of jumping. The
  // count of two jumps further down confirms that neither this tap nor the refused maze made one.
  Tap("location#0");
  EXPECT_TRUE(opened.IsDone());

  opened = Open(7, JumpTypes::ItemList);
  Tap("tab#1");
  Tap("location#1");
  EXPECT_EQ(jumps.Made.size(), 2) << "it is another page of the same kind";

  opened = Open(9);
  Tap("tab#1");
  Tap("location#0");
  EXPECT_EQ(toasts.Texts.back(), "このイベントは終了しました");
}

TEST_F(ItemDetailTest, ThingsWithoutPlacesHaveNoTabs) {
  auto opened = Open(8);
  EXPECT_FALSE(Hand::Find("tab"));
  Hand::Back();
  Pass();
  EXPECT_TRUE(opened.IsDone());
}
