/*
 * Buys whatever the shop, its passes and its flash sales offer, and checks on the server that
 * goods and payment were each booked once. The helpers of ShopWalk read those rows before and
 * after a purchase, and ReadAll presses away all windows in between. Many tests disturb the line:
 * callsUntilDrop picks the call that fails, losesAnswers whether the server has acted on it by
 * then, and line.Loses picks calls by their address. These switches are set only after the page
 * has opened wherever the purchase itself is to be hit, because opening a page may make calls too.
 */
#include "game_ui/shop/shop.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "game_ui/home/home.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/shop/shop_flash_sale.h"
#include "game_ui/vip/vip.h"
#include "platform/store.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "standin/till.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

namespace {

// These are ids of products, as Bought expects them, except for BreadItem: that is the item which
// the product Bread hands out, and it belongs into StockOf.
constexpr i64 SixtyGems = 101, Gift = 301, NotebookSet = 302, Bread = 303, BreadItem = 30001, DailyPass = 502;

struct ShopWalk : Walk {
  // With a product given, its purchase window opens on top of the page, so a test can go straight
  // to the OkButton. Without one only the page is shown.
  void Enter(ShopCategoryTypes page, opt<i64> product = {}) {
    MoveTo(Navigator(), ShopArgs{page, product}).Forget();
    Await("Shop");
    engine.Pass(1.5);
  }
  standin::Player& Player() { return *server->NewestPlayer(); }
  // A player who has never bought the product has no row for it, which counts as 0.
  i32 Bought(i64 product) {
    auto row = Player().With<&ShopProduct::ShopProductMasterId>(product);
    return row ? row->BoughtCount : 0;
  }
  // Adds up the rows of paid gems only. Free ones are kept in Currency and don't count here.
  i64 Gems() {
    i64 gems = 0;
    for (auto& row : Player().All<PaidGem>()) gems += row->Gem;
    return gems;
  }
  i64 StockOf(i64 item) {
    auto row = Player().With<&Item::ItemMasterId>(item);
    return row ? row->Stock : 0;
  }
  /// Whatever is told, until nothing more is.
  void ReadAll() {
    // Ends after six rounds in a row without a successful press, which makes 3 seconds of quiet at
    // 0.5 each. Any press that works starts the count again, so windows that come one after
    // another are all caught.
    for (int quiet = 0; quiet < 6;) {
      bool isTold = false;
      // The order decides: a message of the system goes first, and a window with both buttons is
      // accepted rather than cancelled. At most one press succeeds in a round, so the next window
      // has time to appear.
      for (auto* button : {"system/CancelButton", "OkButton", "CancelButton"}) {
        // An empty answer from Tap means that the press went through. A button that is seen but
        // can't be pressed counts as quiet.
        if (!isTold && IsSeen(button)) isTold = Hand::Tap(button).empty();
      }
      quiet = isTold ? 0 : quiet + 1;
      engine.Pass(0.5);
    }
  }
};

}  // namespace

/// Through all pages of the shop: each shows what it sells, and what is bought is there.
TEST_F(ShopWalk, TheShopSellsWhatItShows) {
  GoHome();
  Enter(ShopCategoryTypes::None);
  Picture("shop_limited");
  Enter(ShopCategoryTypes::General, Gift);
  Await("ShopProductPurchaseWindow");
  engine.Pass(1);
  Picture("shop_purchase");
  Tap("ShopProductPurchaseWindow/OkButton");
  Await("RewardModalWindow");
  engine.Pass(1);
  Picture("shop_reward");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  Picture("shop_general");
  // The gift that was just bought has given up the first place, and the notebooks have moved up.
  EXPECT_EQ(TextOf("product#0/nameText"), server->TheWorld().Find<ShopProductMaster>(NotebookSet)->Name);
  EXPECT_EQ(Bought(Gift), 1);

  // The order matters at the end: the tab of the shelves is tapped on the page that category#0 has
  // opened.
  for (auto [tab, name] : {std::pair{"category#2", "shop_passes"},
                           {"category#3", "shop_subscriptions"},
                           {"category#4", "shop_gems"},
                           {"category#0", "shop_recommended"},
                           {"shelfTabs/tab#1", "shop_events"}}) {
    Tap(tab);
    engine.Pass(1.5);
    Picture(name);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Who stays until the next morning needn't leave to see it.
TEST_F(ShopWalk, ANewDayFillsTheShelves) {
  constexpr int Day = 24 * 60 * 60;
  GoHome();
  Enter(ShopCategoryTypes::General, Gift);
  // Enter has already opened the window for the first round. In the second the product must be on
  // the shelf again and is tapped there.
  for (bool isNewDay : {false, true}) {
    if (isNewDay) Tap("product#0");
    Await("ShopProductPurchaseWindow/price");
    EXPECT_EQ(TextOf("ShopProductPurchaseWindow/nameText"), "今日のおすそわけ");
    Tap("ShopProductPurchaseWindow/OkButton");
    Tap("RewardModalWindow/OkButton");
    // Set, not added, so the second round stays within the same new day and the clock moves only
    // once.
    server->Set().secondsAhead = Day;
    Ask(GetApiFlashes);  // any answer tells the date
    engine.Pass(2);
  }
  EXPECT_EQ(Bought(Gift), 1) << "of the new day";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whatever gets lost on the way, and wherever: the player has it at once or tries again, and has it once.
TEST_F(ShopWalk, WhatIsBoughtIsPaidAndHandedOutOnce) {
  // In the order in which a purchase makes its calls. The value serves as callsUntilDrop: with
  // Receipt, which is 1, the first call passes and the second is lost.
  enum Calls { CanStart, Receipt, HandingOut };
  for (bool isDone : {false, true}) {
    for (auto lost : {CanStart, Receipt, HandingOut}) {
      GoHome();
      auto before = Gems();
      // The points of the rank grow with real payments, so they show whether the store was charged
      // once, twice or not at all.
      auto paid = Player().Only<VipRank>()->Point;
      Enter(ShopCategoryTypes::Gem, SixtyGems);
      Await("ShopProductPurchaseWindow/OkButton");
      engine.Pass(1);
      server->Set().losesAnswers = isDone;
      server->Set().callsUntilDrop = lost;
      Tap("ShopProductPurchaseWindow/OkButton");
      // Without the first answer nothing has been paid yet. The player gives up here and buys
      // again from the start, while in the other cases ReadAll must be enough to finish the
      // purchase.
      if (lost == CanStart) Tap("emergency/CancelButton");
      ReadAll();
      if (lost == CanStart) {
        Enter(ShopCategoryTypes::Gem, SixtyGems);
        Tap("ShopProductPurchaseWindow/OkButton");
        ReadAll();
      }
      // The same sum is due in all six combinations: 60 gems and 12 points, neither missing nor
      // doubled.
      EXPECT_EQ(Gems(), before + 60) << "without call " << lost << (isDone ? ", done" : "");
      EXPECT_EQ(Player().Only<VipRank>()->Point, paid + 12);
    }
  }
}

/// The same on the other pages that ask for money, when the store has been paid and the answer to it all is lost.
TEST_F(ShopWalk, EveryPageHandsOutWhatWasPaidForOnce) {
  constexpr i64 Tickets = 20001, StarryAlbum = 603, StudySet = 204;
  using enum ShopCategoryTypes;
  struct Sale {
    ShopCategoryTypes Page;  // none for the bag that is sold for a day
    i64 Product;
    bool IsDone;
    i64 Tickets;
    i32 Points;  // of the rank, which grows with each payment
  };
  // Each row names what one purchase must add. The album, for example, brings 3 tickets and 98
  // points, while the daily pass brings points but no tickets.
  for (auto& sale : {Sale{LimitedTime, StarryAlbum, false, 3, 98}, Sale{LimitedTime, StudySet, true, 3, 61},
                     Sale{MissionPass, DailyPass, true, 0, 98}, Sale{None, 0, false, 10, 49}}) {
    GoHome();
    auto tickets = StockOf(Tickets);
    auto points = Player().Only<VipRank>()->Point;
    // A product of 0 stands for the flash sale, which has a window of its own outside the shop.
    if (sale.Product) Enter(sale.Page, sale.Product);
    else OpenShopFlashSaleWindow(Navigator(), {}).Forget();
    auto* button = sale.Product ? "ShopProductPurchaseWindow/OkButton" : "ShopFlashSaleWindow/purchaseButton";
    Await(button);
    engine.Pass(1);
    server->Set().losesAnswers = sale.IsDone;
    // Two calls pass and the third is lost, which is the handing out when the store has already
    // been paid.
    server->Set().callsUntilDrop = 2;
    Tap(button);
    ReadAll();
    EXPECT_EQ(StockOf(Tickets), tickets + sale.Tickets) << sale.Product;
    EXPECT_EQ(Player().Only<VipRank>()->Point, points + sale.Points) << sale.Product;
  }
}

TEST_F(ShopWalk, ABannerLeadsToItsProduct) {
  // All banners get the same target, so it doesn't matter which one is in view when it is tapped.
  // This has to be done before GoHome, so that the game starts out with them.
  for (auto banner : server->TheWorld().All<BannerMaster>()) {
    banner.Edit().JumpType = JumpTypes::LimitedTimeShop;
    banner.Edit().JumpTargetId = Bread;
    server->Define(banner);
  }
  GoHome();
  Tap("menuButton");
  Tap("navigationBanners");
  Await("ShopProductPurchaseWindow");
}

/// As from a banner, which leads to one product.
TEST_F(ShopWalk, WhoeverCameForOneProductHearsThatItIsTheirs) {
  GoHome();
  // Opens the gems over the general page, though other tests find them on the page for gems.
  Enter(ShopCategoryTypes::General, SixtyGems);
  // Slows down the line only now, so that the purchase hangs long enough for the player to press
  // Back each second. Neither the reward nor the shop may be lost by that.
  line.Delay = 6;
  Tap("ShopProductPurchaseWindow/OkButton");
  for (int seconds = 0; seconds < 60 && !IsSeen("RewardModalWindow"); ++seconds) {
    Hand::Back();
    engine.Pass(1);
  }
  EXPECT_TRUE(IsSeen("RewardModalWindow"));
  EXPECT_TRUE(IsSeen("Shop"));
  EXPECT_EQ(Bought(SixtyGems), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopWalk, WhatCostsMoneyOfTheGameIsTakenOnce) {
  for (bool isDone : {false, true}) {
    GoHome();
    auto money = Player().Only<Currency>()->Money;
    auto bread = StockOf(BreadItem);
    Enter(ShopCategoryTypes::General, Bread);
    Await("ShopProductPurchaseWindow/OkButton");
    engine.Pass(1);
    // The price on the window is the sum that has to be missing from the money below.
    EXPECT_EQ(TextOf("ShopProductPurchaseWindow/price"), "5,000");
    server->Set().losesAnswers = isDone;
    // No store takes part here, so the first call after the tap is the purchase itself.
    server->Set().callsUntilDrop = 0;
    Tap("ShopProductPurchaseWindow/OkButton");
    engine.Pass(1);
    Picture("shop_unconfirmed");
    ReadAll();
    EXPECT_TRUE(IsSeen("Shop"));
    // Whether the server had acted before the loss or not, 5000 are taken once and three loaves
    // come once.
    EXPECT_EQ(Player().Only<Currency>()->Money, money - 5000);
    EXPECT_EQ(StockOf(BreadItem), bread + 3);
  }
}

TEST_F(ShopWalk, WhatIsRefusedCostsNothing) {
  GoHome();
  auto money = Player().Only<Currency>()->Money;
  Enter(ShopCategoryTypes::General, Bread);
  Await("ShopProductPurchaseWindow/OkButton");
  // The server answers with a refusal, which isn't the same as a lost call: there is nothing to
  // try again, and nothing may be taken.
  server->Set().fault = "混みあっています";
  Tap("ShopProductPurchaseWindow/OkButton");
  ReadAll();
  EXPECT_EQ(Player().Only<Currency>()->Money, money);
  EXPECT_TRUE(IsSeen("product"));
  // Notifications have to be enabled also after a purchase that ended badly, not just after a good
  // one.
  EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
}

/// A pass pays at once, and can't be bought twice. Its answer tells nothing that the player's rows don't.
TEST_F(ShopWalk, ADailyPassPaysFromTheFirstDayOn) {
  for (bool isAnswerLost : {false, true}) {
    GoHome();
    // Loses the first purchase call of the second round. In the first round isAnswerLost is false,
    // so no address is even looked at and the counter stays at 1.
    line.Loses = [=, losses = 1](auto& url) mutable {
      return isAnswerLost && url.ends_with("/purchase") && losses-- > 0;
    };
    Enter(ShopCategoryTypes::MissionPass);
    Tap("passTabs/tab#1");
    engine.Pass(1);
    Picture("shop_daily_pass");
    Tap("purchasePass");
    Tap("ShopProductPurchaseWindow/OkButton");
    Await("TextModalWindow/OkButton");
    EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr("出席パス"));
    Tap("TextModalWindow/OkButton");
    Await("LoginPassLoginBonusWindow");
    engine.Pass(1.5);
    Picture("shop_pass_day");
    EXPECT_EQ(TextOf("LoginPassLoginBonusWindow/dayText"), "DAY1");
    EXPECT_EQ(Bought(DailyPass), 1);
    EXPECT_THAT(errors, testing::IsEmpty());
    ReadAll();
    // The pass names the login bonus that belongs to it. The id is needed to find the player's row
    // of that bonus.
    auto pass = *Get<IMemoryDB>().ShopProductsMaster[DailyPass]->LoginBonusMasterId;
    // Both rows go, so that the second round can buy the pass again. With the purchase left in
    // place it would be refused.
    Player().Remove(Player().With<&ShopProduct::ShopProductMasterId>(DailyPass));
    Player().Remove(Player().With<&LoginBonus::LoginBonusMasterId>(i64(pass)));
  }
}

/// The game plays, and everything else is for sale. Whoever comes again finds a store that is back.
TEST_F(ShopWalk, AStoreThatIsAwayIsToldAndAskedAgain) {
  // Set before GoHome, so that the game has to start without a store and still reach its home
  // page.
  line.Loses = [](auto& url) { return url.contains("/store/"); };
  GoHome();
  Enter(ShopCategoryTypes::Gem);
  Picture("shop_without_store");
  EXPECT_THAT(TextOf("center"), testing::HasSubstr("ストアに接続できない"));
  line.Loses = {};
  // Leaving and entering again is what makes the shop ask the store once more.
  MoveToHome(Navigator()).Forget();
  Await("screenOnButton");
  engine.Pass(4);
  Enter(ShopCategoryTypes::Gem, SixtyGems);
  EXPECT_FALSE(IsSeen("center"));
  Tap("ShopProductPurchaseWindow/OkButton");
  Await("RewardModalWindow");

  // Holds the answer back instead of losing it, so the game can't know that none will come. After
  // 9 seconds it may still wait, but the start button must appear in the end.
  line.Holds = [](auto& url) { return url.contains("/store/start"); };
  Start();
  engine.Pass(9);
  EXPECT_TRUE(IsSeen("loading")) << "the sign-in waits for it, but not for long";
  Await("startButton");
  EXPECT_FALSE(IsSeen("loading"));
}

/// What was done before a pass was bought counts, too.
TEST_F(ShopWalk, AQuestPassPaysForWhatIsDone) {
  GoHome();
  // Two stages are done before the pass is bought, and the pass must pay for them afterwards.
  Player().Edit(Player().For<&Mission::MissionMasterId>(20), [](Mission& quests) { quests.ClearedStageOrder = 2; });
  Enter(ShopCategoryTypes::MissionPass);
  Tap("stages/stage");  // refused before the purchase
  Tap("purchasePass");
  Tap("ShopProductPurchaseWindow/OkButton");
  Tap("TextModalWindow/OkButton");
  engine.Pass(1.5);
  Picture("shop_pass_bought");
  // Read after the purchase, so that only the reward of the stages is measured: one tap must bring
  // 200 for the two of them.
  auto gems = Player().Only<Currency>()->FreeGem;
  Tap("stages/stage");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  EXPECT_EQ(Player().Only<Currency>()->FreeGem, gems + 200);
  Picture("shop_pass_paid");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// It begins where the first one stood, whatever else is sold beside it.
TEST_F(ShopWalk, APassThatIsPaidOutMakesWayForTheNext) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  for (auto product : db.ShopProductsMaster) {
    // The pass for quests is moved behind the daily one, so it stands under the second tab. Its
    // successor must then appear there too, and not under the first.
    if (product->Category == ShopProductCategories::QuestPass) product.Edit().Order = 2;
    if (product->Category == ShopProductCategories::LoginPass) product.Edit().Order = 1;
    db.Update({product});
  }
  // With four stages cleared, one tap can pay out the whole pass, which is the condition for the
  // next one.
  Player().Edit(Player().For<&Mission::MissionMasterId>(20), [](Mission& quests) { quests.ClearedStageOrder = 4; });
  Enter(ShopCategoryTypes::MissionPass);
  Tap("passTabs/tab#1");
  auto first = TextOf("Shop/nameText");
  Tap("purchasePass");
  Tap("ShopProductPurchaseWindow/OkButton");
  Tap("TextModalWindow/OkButton");
  engine.Pass(1.5);
  Tap("stages/stage");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  // The successor bears the name of the first pass followed by a dot and more. Finding it without
  // touching the tabs shows that the selected tab was kept.
  EXPECT_TRUE(TextOf("Shop/nameText").starts_with(first + "・")) << TextOf("Shop/nameText");
}

TEST_F(ShopWalk, OffersAreTakenStepByStep) {
  GoHome();
  OpenShopFlashSaleWindow(Navigator(), {}).Forget();
  Await("ShopFlashSaleWindow/purchaseButton");
  engine.Pass(1.5);
  Picture("shop_flash");
  Tap("ShopFlashSaleWindow/rightArrow");
  engine.Pass(1.5);
  Picture("shop_relay");
  // A step needs no payment window: the tap leads directly to the reward.
  Tap("ShopFlashSaleWindow/step");
  Await("RewardModalWindow");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1.5);
  Picture("shop_relay_next");
  // The server remembers how many steps of an offer were taken, here one.
  EXPECT_EQ(Player().Remembered().RelaySteps.begin()->second, 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Nothing has changed, so nothing is asked for again, and on a bad line the window stays.
TEST_F(ShopWalk, AnOfferStaysWhenItsPaymentIsCancelled) {
  GoHome();
  OpenShopFlashSaleWindow(Navigator(), {}).Forget();
  Await("ShopFlashSaleWindow/purchaseButton");
  engine.Pass(1.5);
  // The number of requests for offers up to now. It must be the same after the cancelled payment.
  auto asked = Asked("/flashes");
  server->Store().failNext = static_cast<int>(PurchaseFailureReason::UserCancelled);
  Tap("ShopFlashSaleWindow/purchaseButton");
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("ShopFlashSaleWindow/purchaseButton"));
  EXPECT_EQ(Asked("/flashes"), asked);
  // Allows the complaint about the purchase and no other. It holds for an empty list as well.
  EXPECT_THAT(errors, testing::Each(testing::HasSubstr("Purchase Failed")));
}

TEST_F(ShopWalk, ANewVisitBeginsAtTheFirstShelf) {
  GoHome();
  Enter(ShopCategoryTypes::LimitedTime);
  auto first = TextOf("products/product/nameText");
  Tap("shelfTabs/tab#1");
  engine.Pass(1);
  // Stops the test if both shelves begin with the same product, because the comparison at the end
  // would then prove nothing.
  ASSERT_NE(TextOf("products/product/nameText"), first);
  Tap("homeButton");
  Await("screenOnButton");
  engine.Pass(1);
  Enter(ShopCategoryTypes::LimitedTime);
  EXPECT_EQ(TextOf("products/product/nameText"), first);
}

TEST_F(ShopWalk, AFreeStepWhoseAnswerIsLostIsTakenOnce) {
  for (bool hasArrived : {false, true}) {
    SCOPED_TRACE(hasArrived);
    GoHome();
    OpenShopFlashSaleWindow(Navigator(), {}).Forget();
    Tap("ShopFlashSaleWindow/rightArrow");
    engine.Pass(1.5);
    // In the first round the request never takes effect, in the second the step is taken and just
    // the answer is missing. The reward must appear both times without any question to the player.
    server->Set().losesAnswers = hasArrived;
    server->Set().callsUntilDrop = 0;
    Tap("ShopFlashSaleWindow/step");
    Await("RewardModalWindow");
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    engine.Pass(1.5);
    Picture("shop_relay_without_answer");
    EXPECT_TRUE(IsSeen("ShopFlashSaleWindow/step"));
    EXPECT_EQ(Player().Remembered().RelaySteps.begin()->second, 1);
    // Forgets the step on the server, so that the second round starts from the beginning and can
    // expect 1 again.
    Player().Remember().RelaySteps.clear();
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whoever is shown how to buy goes on from there, also when the answer is lost.
TEST_F(ShopWalk, ThePurchaseOfALessonIsMadeOnce) {
  for (bool hasArrived : {false, true}) {
    SCOPED_TRACE(hasArrived);
    GoHome();
    constexpr auto Stage = TutorialStageTypes::ShopLimitedPoduct;
    auto& db = Get<IMemoryDB>();
    Tutorial seen = *db.Tutorials.First();
    // Each bit is a finished lesson. All are set but that of Stage: for a stage of 3, 1u << 2 is
    // 4, and ~4 leaves only the third bit clear. Stage must lie between 1 and 32 for this word;
    // the -1 fills the second one.
    seen.ClearedStages = {static_cast<i32>(~(1u << (int(Stage) - 1))), -1};
    // The lesson sells the bread, whatever product is tapped, so the purchase is counted there.
    db.Update({seen, TutorialMaster{.Id = i64(Stage), .StageType = Stage, .ShopProductMasterId = Bread}});
    auto before = Bought(Bread);
    Enter(ShopCategoryTypes::LimitedTime);
    server->Set().losesAnswers = hasArrived;
    server->Set().callsUntilDrop = 0;
    // In the lesson this tap buys at once: the reward is the next window, with no purchase window
    // before it.
    Tap("products/product");
    Tap("RewardModalWindow/OkButton");
    engine.Pass(1);
    EXPECT_TRUE(IsSeen("products/product"));
    EXPECT_EQ(Bought(Bread), before + 1);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ShopWalk, ARankGivesItsRewardOnceAWeek) {
  for (auto banner : server->TheWorld().All<BannerMaster>()) {
    // Only the kind of target is changed here: the banner leads to the shop itself, not to one
    // product.
    banner.Edit().JumpType = JumpTypes::Shop;
    server->Define(banner);
  }
  GoHome();
  MoveTo(Navigator(), VipArgs{}).Forget();
  Await("receiveButton");
  engine.Pass(1.5);
  Picture("vip");
  EXPECT_EQ(TextOf("rankText"), std::to_string(Player().Only<VipRank>()->Rank));
  Tap("receiveButton");
  Tap("RewardModalWindow/OkButton");
  // The server has noted a time for the next reward, which is what keeps this one from being taken
  // again at once.
  EXPECT_TRUE(Player().Only<VipRank>()->RewardReceivableAt);
  Tap("rightArrow");
  engine.Pass(1);
  Picture("vip_next");

  Open(Navigator(), ShopTopWindowArgs{}).Forget();
  Await("ShopTopWindow/pickup");
  engine.Pass(1.5);
  Picture("shop_top");
  Tap("ShopTopWindow/DialogCloseButton");
  // The banner must also work from a page deeper in the shop, so the walk goes there before it
  // opens the menu.
  MoveTo(Navigator(), ShopMemoryArgs{}).Forget();
  Await("ShopMemory/memory");
  engine.Pass(1.5);
  Picture("shop_memory");
  Tap("menuButton");
  Tap("navigationBanners");
  Await("Shop");
  EXPECT_THAT(errors, testing::IsEmpty());
}
