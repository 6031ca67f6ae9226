/*
 * Plays the world selection against a faked answer of the worlds endpoint and checks when a second
 * account may be begun. Choose sets up the answer, opens the selection and hands back the pending
 * choice. The tests then tap a world, read the confirmation and look at what the choice resolves
 * to.
 */
#include "api/endpoints/account.h"
#include "api/records/account.h"
#include "game_ui/title/world_select.h"
#include "tests/game_ui/fixture/screen_test.h"

namespace {

struct WorldTest : ScreenTest {
  WorldTest() {
    RegisterWorldSelection(root);
    db.Update({WorldMaster{.Id = 1, .Name = "朝顔"}, WorldMaster{.Id = 2, .Name = "夕凪"}});
  }
  Task<WorldViewModel> Choose(i32 accounts, double daysAgo) {
    // The world with a User is Order 2 and listed last, so it is world#1, and the world still
    // without an account is world#0.
    World known{.Order = 2, .WorldMasterId = 1, .Name = "朝顔", .User = OwnUser{.Name = PlayerText("結衣")}};
    World unknown{.Order = 1, .WorldMasterId = 2, .Name = "夕凪"};
    auto joined =
        time.Now() - std::chrono::duration_cast<Instant::Duration>(std::chrono::duration<double>(daysAgo * 86400));
    api.Answers(GetApiWorlds,
                one(WorldResult{.WorldGroups = {WorldGroup{.Name = "ほしみ市", .Worlds = {unknown, known}}},
                                .JoinedWorldCount = accounts,
                                .LastJoinedAt = joined}));
    auto chosen = ChooseWorld(Navigator(), db, {1, "朝顔"});
    Pass();
    return chosen;
  }
};

}  // namespace

TEST_F(WorldTest, AnotherAccountCanBeBegunWithinItsLimits) {
  struct Case {
    i32 accounts;
    double daysAgo;
    std::string told;
  };
  // Days left are 30 minus the days since joining, rounded up: 29.9 leaves 0.1 and tells 1, 0.5
  // leaves 29.5 and tells 30. At exactly 30 the way is open, one account need not wait, and ten
  // are refused however long ago.
  for (auto& [accounts, daysAgo, told] : {Case{1, 1, "夕凪を選択しますか？"}, Case{2, 30, "夕凪を選択しますか？"},
                                          Case{2, 29.9, "残り1日"}, Case{2, 0.5, "残り30日"}, Case{10, 99, "上限"}}) {
    auto chosen = Choose(accounts, daysAgo);
    Tap("world#0");
    EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr(told)) << accounts << " accounts, " << daysAgo;
    Tap("TextModalWindow/CancelButton");
    EXPECT_FALSE(chosen.IsDone());
    Tap("world#1");  // where the player is known, nothing is asked
    EXPECT_EQ(ResultOf(chosen).WorldMasterId, 1);
  }
  auto begun = Choose(1, 1);
  Tap("world#0");
  Tap("TextModalWindow/OkButton");
  EXPECT_EQ(ResultOf(begun).Name, "夕凪");
  EXPECT_EQ(toasts.Texts.back(), "【夕凪】を選択しました");
}
