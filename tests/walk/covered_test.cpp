#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/phone/phone.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/shop/shop.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

/// A window over which others open goes on afterwards, and shows what has changed meanwhile.
struct CoveredWalk : Walk {
  CoveredWalk() { GoHome(); }
  /// Something else is told in the place of the window.
  void Interrupt() {
    ::Ask(Navigator(), "お知らせ", {.Flags = IGameNavigator::None}).Forget();
    Tap("TextModalWindow/OkButton");
    engine.Pass(1);
  }
  void GoBackTo(std::string_view window) {
    for (int i = 0; i < 10 && !IsSeen(window); ++i) {
      Hand::Back();
      engine.Pass(1);
    }
    ASSERT_TRUE(IsSeen(window));
  }
};

/// On the way to something that is for sale the player comes by the mine.
TEST_F(CoveredWalk, APurchaseCountsWhatHasComeMeanwhile) {
  constexpr i64 Bread = 303, BreadItem = 30001, CanBeMined = 10001;
  auto& db = Get<IMemoryDB>();
  auto bread = *db.ItemsMaster[BreadItem];
  bread.ItemAcquisitionLocationGroupMasterId = CanBeMined;
  db.Update({bread});
  auto& player = *server->NewestPlayer();
  player.Edit(player.Only<Currency>(), [](Currency& own) { own.Money = 4'000; });
  server->Set().secondsAhead = 3600;
  Ask(PostApiInboxesCheck);  // any answer brings what has changed
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::General, Bread}).Forget();
  Await("ShopProductPurchaseWindow/price");
  EXPECT_EQ(TextOf("ShopProductPurchaseWindow/beforeStockText"), "4,000");
  Tap("ShopProductPurchaseWindow/icon");
  Tap("ItemDetailWindow/tab#1");
  Tap("ItemDetailWindow/location");
  Tap("IdleActivityWindow/guideReceiveHole");
  Tap("RewardModalWindow/OkButton");
  GoBackTo("ShopProductPurchaseWindow");
  auto money = player.Only<Currency>()->Money;
  EXPECT_GT(money, 5'000);
  EXPECT_EQ(TextOf("ShopProductPurchaseWindow/beforeStockText"), ToUiString(money, true));
  Tap("ShopProductPurchaseWindow/OkButton");
  Await("RewardModalWindow");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The presents of a month lead to the list of what is stamped, and from there into the same month.
TEST_F(CoveredWalk, AMonthKnowsHowManyMissedDaysCanBeCollected) {
  auto month = server->NewestPlayer()->All<LoginBonus>().front();
  for (int depth = 0; depth < 2; ++depth) {
    OpenLoginBonusWindow(Navigator(), *month, false).Forget();
    engine.Pass(2);
  }
  Tap("MonthlyLoginBonusWindow/add");
  Tap("CurrencyConsumptionWindow/OkButton");
  engine.Pass(1);
  auto left = TextOf("availableCount");
  EXPECT_TRUE(left.contains(">1<")) << left;
  Hand::Back();
  engine.Pass(1);
  ASSERT_TRUE(IsSeen("MonthlyLoginBonusWindow"));
  EXPECT_EQ(TextOf("availableCount"), left);
}

TEST_F(CoveredWalk, VoicesGoOnComing) {
  Open(Navigator(), EpisodeVoiceSettingArgs{101}).Forget();
  Await("EpisodeVoiceSetting");
  engine.Pass(2);
  line.BytesPerSecond = 20'000;
  Tap("EpisodeVoiceSetting/OkButton");
  Interrupt();
  engine.Pass(10);
  EXPECT_FALSE(IsSeen("EpisodeVoiceSetting")) << "all of them are there";
}

TEST_F(CoveredWalk, ACallThatIsOverRingsNoMore) {
  Open(Navigator(), TalkArgs{.TalkMasterId = server->NewestPlayer()->All<Talk>().front()->TalkMasterId}).Forget();
  Tap("responseButton");
  Await("repeatButton", 60);
  Interrupt();
  EXPECT_TRUE(IsSeen("repeatButton"));
}
