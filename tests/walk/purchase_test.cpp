#include <fmt/core.h>

#include "api/connection/api_client.h"
#include "api/connection/error_handler.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "api/store/loading.h"
#include "engine/preferences.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/home/home.h"
#include "game_ui/present_box/present_box.h"
#include "game_ui/shop/shop.h"
#include "game_ui/title/title.h"
#include "platform/store.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "standin/till.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 SixtyGems = 101;

struct PurchaseWalk : Walk {
  IPurchaseService& Purchases() { return Get<IPurchaseService>(); }
  /// As home does, but nobody shows it.
  Task<bool> HandOutOwed() {
    bool wasOwed = co_await Purchases().HandOutOwed();
    Purchases().ForHome.clear();
    co_return wasOwed;
  }
  /// Paid for, and not handed out.
  void Owe() {
    server->NewestPlayer()->Add(PendingShopProduct{.ShopProductMasterId = SixtyGems});
    Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
  }
  /// What the client shows, which is what the server holds.
  i64 Gems() {
    i64 gems = 0, held = 0;
    for (auto row : Get<IMemoryDB>().PaidGems) gems += row->Gem;
    for (auto& row : server->NewestPlayer()->All<PaidGem>()) held += row->Gem;
    EXPECT_EQ(gems, held);
    return gems;
  }
};

}  // namespace

TEST_F(PurchaseWalk, WhatIsPaidIsHandedOut) {
  GoHome();
  auto before = Gems();
  server->Store().failNext = static_cast<int>(PurchaseFailureReason::UserCancelled);
  EXPECT_EQ(Await(Purchases().PurchaseShop(SixtyGems)).error(), PurchaseFailedReason::UserCanceled);
  EXPECT_EQ(Gems(), before);

  auto bought = Await(Purchases().PurchaseShop(SixtyGems));
  ASSERT_TRUE(bought);
  EXPECT_EQ(bought->front()->Quantity, 60);
  EXPECT_EQ(Gems(), before + 60);
  EXPECT_FALSE(Await(HandOutOwed()));
}

/// Home looks for what is owed whenever the player arrives.
TEST_F(PurchaseWalk, WhatIsJustBeingBoughtIsNotHandedOutTwice) {
  GoHome();
  auto buying = Purchases().PurchaseShop(SixtyGems);
  for (int i = 0; i < 300 && !buying.IsDone(); ++i) {
    HandOutOwed().Forget();
    engine.Pass(0.02);
  }
  EXPECT_TRUE(Await(buying));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// As home looks for what is owed, before and after the loss.
TEST_F(PurchaseWalk, WhatIsHandedOutWithoutAnAnswerIsNotAskedForAgain) {
  GoHome();
  auto before = Gems();
  line.Loses = [losses = 1](auto& url) mutable { return url.ends_with("/purchase") && losses-- > 0; };
  auto buying = Purchases().PurchaseShop(SixtyGems);
  for (int i = 0; i < 300; ++i) {
    HandOutOwed().Forget();
    engine.Pass(0.02);
  }
  auto bought = Await(buying);
  ASSERT_TRUE(bought);
  EXPECT_EQ(bought->front()->Quantity, 60);
  EXPECT_THAT(errors, testing::IsEmpty());
  EXPECT_FALSE(HasWindow()) << "whoever has bought it tells";
  EXPECT_EQ(Gems(), before + 60);
}

TEST_F(PurchaseWalk, TheProductOfARankIsBoughtOnceWithoutAnAnswer) {
  GoHome();
  for (bool hasArrived : {false, true}) {
    auto& player = *server->NewestPlayer();
    player.Edit(player.Only<VipRank>(), [](VipRank& vip) { vip.ProductPurchasableAt = {}; });
    Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
    server->Set().losesAnswers = hasArrived;
    server->Set().callsUntilDrop = 0;
    auto bought = Await(Purchases().TakeVipProduct());
    EXPECT_FALSE(bought->empty());
    EXPECT_TRUE(player.Only<VipRank>()->ProductPurchasableAt);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whoever has left home and comes back at once is there before the answer.
TEST_F(PurchaseWalk, WhatIsOwedIsHandedOutOnce) {
  GoHome();
  auto before = Gems();
  Owe();
  auto first = HandOutOwed(), second = HandOutOwed();
  EXPECT_NE(Await(first), Await(second));
  EXPECT_EQ(Gems(), before + 60);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Not where the player is by then.
TEST_F(PurchaseWalk, WhatIsOwedIsToldAtHome) {
  GoHome();
  auto comeHome = [this] {
    MoveTo(Navigator(), PresentBoxArgs{}).Forget();
    Await("PresentBox/receive");
    engine.Pass(1);
    Hand::Back();
    engine.Pass(1);
  };
  Owe();
  line.Delay = 3;
  comeHome();
  for (int i = 0; i < 200 && !Asked("/purchase"); ++i) engine.Pass(0.1);
  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  engine.Pass(10);
  EXPECT_EQ(Asked("/purchase"), 1);
  EXPECT_FALSE(IsSeen("RewardModalWindow"));

  line.Delay = 0.1;
  Tap("startButton");
  Await("RewardModalWindow");
  engine.Pass(1);
  Picture("late_purchase");
  Tap("RewardModalWindow/OkButton");
  Arrive();
  comeHome();
  engine.Pass(3);
  EXPECT_FALSE(HasWindow());
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(PurchaseWalk, OffersArePaidInTheStoreToo) {
  GoHome();
  auto offers = Await(Get<IApiClient>()(GetApiFlashes)).Data;
  ASSERT_FALSE(offers.empty());
  for (auto& offer : offers) {
    if (!offer->FlashSale) continue;
    auto bought = Purchases().PurchaseFlashSale(offer->FlashSale->PlatformProductMasterId, offer->FlashMasterId,
                                                offer->FlashSale->PlatformLogoAssetId);
    EXPECT_EQ(Await(bought)->size(), offer->FlashSale->Things.size());
  }
}

TEST_F(PurchaseWalk, WhatWasPaidForIsHandedOutAfterARestart) {
  for (bool isCredited : {false, true}) {  // the store has been paid, and the game's server may know it
    GoHome();
    auto before = Gems();
    auto buying = Purchases().PurchaseShop(SixtyGems);
    auto isReached = [&] {
      return isCredited ? !server->NewestPlayer()->All<PendingShopProduct>().empty() : !server->Store().Open.empty();
    };
    for (int i = 0; i < 100 && !isReached(); ++i) engine.Pass(0.02);
    ASSERT_TRUE(isReached());
    server->Set().dropConnections = true;
    engine.Pass(1);
    EXPECT_EQ(Gems(), before);
    server->Set().dropConnections = false;

    Start();
    Tap("startButton");
    Await("RewardModalWindow");
    engine.Pass(1.5);
    Picture("recovered_purchase");
    EXPECT_EQ(Gems(), before + 60);
  }
}

/// Whatever stands between the store and the player: they hear that it will come, pay once however often they press, and
/// have it as soon as the server lets them.
TEST_F(PurchaseWalk, WhatWasPaidComesByItself) {
  constexpr i64 Bag = 1;
  GoHome();
  auto points = [&] { return server->NewestPlayer()->Only<VipRank>()->Point; };
  for (std::string fault : {"/store/", "process-receipt", "refused"}) {
    SCOPED_TRACE(fault);
    Ask(PostApiDebugFlashesActivate, list<i64>{Bag});
    auto offers = Await(Get<IApiClient>()(GetApiFlashes)).Data;
    auto& sale = *(*std::ranges::find(offers, Bag, [](auto& offer) { return offer->FlashMasterId; }))->FlashSale;
    auto sales = Asked("/store/buy");
    auto before = points();
    line.Loses = [=](auto& url) { return url.contains(fault); };
    server->Set().refuseReceipts = fault == "refused";
    for (int press = 0; press < 3; ++press) {
      auto bought = Await(Purchases().PurchaseFlashSale(sale.PlatformProductMasterId, Bag, ""));
      ASSERT_FALSE(bought);
      EXPECT_EQ(bought.error(), PurchaseFailedReason::Unconfirmed);
    }
    engine.Pass(20);
    EXPECT_FALSE(IsSeen("RewardModalWindow"));
    line.Loses = {};
    server->Set().refuseReceipts = false;
    Await("RewardModalWindow", 60);
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    engine.Pass(10);
    EXPECT_FALSE(HasWindow()) << "it was told once";
    EXPECT_EQ(Asked("/store/buy"), sales + 1);
    EXPECT_EQ(points(), before + 49);
    EXPECT_TRUE(server->Store().Open.empty());
  }
}

/// Once, and they can buy other things.
TEST_F(PurchaseWalk, WhoHasPaidForWhatCannotComeHearsWhereTheirMoneyIs) {
  server->Store().Open = {{"1", {"walker", "afterschool.gem300"}}, {"2", {"walker", "afterschool.gone"}}};
  Preferences::Set("PaidInWorld/afterschool.gem300", "2");
  HasAgreed();
  Start();
  Tap("startButton");
  for (std::string told : {"ワールド「夕凪」でお支払い済み", "お問い合わせください"}) {
    Await("TextModalWindow/CancelButton", 60);
    engine.Pass(1);
    Picture("stranded_payment");
    EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr(told));
    Tap("TextModalWindow/CancelButton");
    engine.Pass(1);
  }
  Arrive();
  EXPECT_TRUE(Await(Purchases().PurchaseShop(SixtyGems)));
  EXPECT_EQ(Await(Purchases().PurchaseShop(SixtyGems + 1)).error(), PurchaseFailedReason::PaidElsewhere);
  GoHome();
  EXPECT_FALSE(IsSeen("TextModalWindow"));
}

/// Only the next game can tell them.
TEST_F(PurchaseWalk, WhoeverLeavesBeforeTheyHearWhereTheirMoneyIsHearsItAtHome) {
  server->Store().Open = {{"1", {"walker", "afterschool.gem300"}}};
  Preferences::Set("PaidInWorld/afterschool.gem300", "2");
  line.Detour = [](auto& url) { return url.ends_with("/store/start") ? 22 : 0; };
  GoHome();
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::Gem, SixtyGems + 1}).Forget();
  Tap("ShopProductPurchaseWindow/OkButton");
  MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
  Await("startButton");
  engine.Pass(8);
  Tap("startButton");
  Await("TextModalWindow/CancelButton", 60);
  EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr("ワールド「夕凪」でお支払い済み"));
}

/// It brings no things, but the player reads that it is there, and has what it pays today.
TEST_F(PurchaseWalk, APassThatComesLateComesWithAWord) {
  constexpr i64 LoginPass = 502;
  for (bool isAtHome : {true, false}) {  // or it comes on the way there
    SCOPED_TRACE(isAtHome);
    GoHome();
    server->Set().refuseReceipts = true;
    EXPECT_EQ(Await(Purchases().PurchaseShop(LoginPass)).error(), PurchaseFailedReason::Unconfirmed);
    server->Set().refuseReceipts = false;
    if (!isAtHome) {
      Start();
      Tap("startButton");
    }
    Await("TextModalWindow/OkButton", 60);
    EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr("出席パス"));
    engine.Pass(1);
    Picture("late_pass");
    Tap("TextModalWindow/OkButton");
    Await("LoginPassLoginBonusWindow");
    engine.Pass(2);
    Picture("late_pass_today");
    auto& player = *server->NewestPlayer();
    auto pass = *Get<IMemoryDB>().ShopProductsMaster[LoginPass]->LoginBonusMasterId;
    player.Remove(player.With<&LoginBonus::LoginBonusMasterId>(i64(pass)));
  }
}

/// Without pressing anything. Nothing covers the title meanwhile.
TEST_F(PurchaseWalk, WhatWasPaidComesToWhoeverWasLedToTheTitle) {
  struct Fault {
    std::string Call;
    bool IsLate = false, LastsOn = false;  // or nothing comes at all, maybe also at home
  };
  for (auto& [call, isLate, lastsOn] : std::vector<Fault>{{"/store/buy", true},
                                                          {"process-receipt", true},
                                                          {"process-receipt"},
                                                          {"process-receipt", false, true},
                                                          {"/purchase"},
                                                          {"/purchase", false, true}}) {
    SCOPED_TRACE(call + (lastsOn ? ", for long" : ""));
    GoHome();
    auto before = Gems();
    auto sales = Asked("/store/buy");
    auto isIt = [call](auto& url) { return url.ends_with(call); };
    if (isLate) line.Detour = [=](auto& url) { return isIt(url) ? 5 : 0; };
    else line.Holds = isIt;
    auto buying = Purchases().PurchaseShop(SixtyGems);
    engine.Pass(2);
    MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
    Await("startButton");
    engine.Pass(8);
    if (!lastsOn) line.Holds = {};
    Tap("startButton");
    engine.Pass(lastsOn ? 20 : 0);
    line.Holds = {};
    line.Detour = {};
    Await("RewardModalWindow", lastsOn ? 60 : 20);
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    engine.Pass(1);
    EXPECT_EQ(Gems(), before + 60);
    EXPECT_EQ(Asked("/store/buy"), sales + 1);
  }
}

/// The answer comes at the title.
TEST_F(PurchaseWalk, APassIsToldAlsoToWhoeverHasLeftThePage) {
  constexpr i64 RecordPass = 501;
  GoHome();
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::MissionPass, RecordPass}).Forget();
  Await("ShopProductPurchaseWindow/OkButton");
  engine.Pass(1);
  line.Detour = [](auto& url) { return url.ends_with("/purchase") ? 9 : 0; };
  Tap("ShopProductPurchaseWindow/OkButton");
  engine.Pass(2);
  MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
  Await("startButton");
  engine.Pass(10);
  Tap("startButton");
  Await("TextModalWindow/OkButton", 60);
  EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr("記録パス"));
}

/// The server hands nothing out as the player comes home, and they stay there.
TEST_F(PurchaseWalk, ADrawThatWasPaidComesByItself) {
  constexpr i64 PaidDraw = 71;
  GoHome();
  server->NewestPlayer()->Add(PendingGacha{.GachaDetailMasterId = PaidDraw});
  Await(Get<IMemoryDBOnEntry>().LoadUserDataAsync());
  server->Set().fault = "混みあっています";
  EXPECT_FALSE(Await(HandOutOwed()));
  server->Set().fault.clear();
  Await("GachaBioPerformanceWindow", 60);
  engine.Pass(3);
  Picture("late_draw");
  EXPECT_TRUE(server->NewestPlayer()->All<PendingGacha>().empty());
}

/// While the answer is on its way, while they look at what has come, in the film of a draw, or before a word on what nobody
/// could show. Whoever reads it hears nothing more of it, however long they look.
TEST_F(PurchaseWalk, WhoEndsTheGameBeforeTheyHaveReadHearsOfItTheNextTime) {
  constexpr i64 PaidGacha = 7, PaidDraw = 71;
  auto buy = [this] {
    MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::Gem, SixtyGems}).Forget();
    Await("ShopProductPurchaseWindow/OkButton");
    engine.Pass(1);
    Tap("ShopProductPurchaseWindow/OkButton");
  };
  auto isAnswerComing = [&] {
    line.Detour = [](auto& url) { return url.ends_with("/purchase") ? 5 : 0; };
    auto asked = Asked("/purchase");
    buy();
    for (int i = 0; i < 100 && Asked("/purchase") == asked; ++i) engine.Pass(0.1);
    engine.Pass(1);
    line.Detour = {};
  };
  auto areThingsShown = [&] {
    buy();
    Await("RewardModalWindow/OkButton");
    engine.Pass(8);
  };
  auto draw = [this] {
    MoveTo(Navigator(), GachaArgs{.GachaMasterId = PaidGacha}).Forget();
    Await("guideRollHole");
    engine.Pass(1.5);
    Tap("guideRollHole");
  };
  auto isFilmPlaying = [&] {
    draw();
    Await("startButton");
    engine.Pass(8);
  };
  auto isAnswerLost = [&] {
    line.Loses = [](auto& url) { return url.ends_with("/roll"); };
    draw();
    Await("TextModalWindow/CancelButton");
    engine.Pass(8);
    line.Loses = {};
  };
  auto isToldOfTheLast = [this] { return TextOf("TextModalWindow/body").contains("前回ご購入いただいたもの"); };
  auto hearsOfTheLast = [&] {
    for (int i = 0; i < 60 && !IsSeen("TextModalWindow/CancelButton"); ++i) CloseWhatIsTold();
    return isToldOfTheLast();
  };
  auto isAnswerLostAtHome = [&] {
    server->NewestPlayer()->Add(PendingGacha{.GachaDetailMasterId = PaidDraw});
    line.Loses = [](auto& url) { return url.ends_with("/roll"); };
    GoHome();
    Await("TextModalWindow/CancelButton");
    line.Loses = {};
  };
  for (auto& moment : std::vector<std::function<void()>>{isAnswerComing, areThingsShown, isFilmPlaying, isAnswerLost,
                                                         isAnswerLostAtHome}) {
    GoHome();
    EXPECT_FALSE(hearsOfTheLast());
    moment();
    EXPECT_FALSE(isToldOfTheLast());
    for (int start = 0; start < 2; ++start) {  // the first time, they don't read that, either
      GoHome();
      EXPECT_TRUE(hearsOfTheLast());
    }
    engine.Pass(1);
    Picture("bought_before");
    Tap("TextModalWindow/CancelButton");
  }
  GoHome();
  buy();
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  GoHome();
  EXPECT_FALSE(hearsOfTheLast());
}

/// An error that leads there comes first.
TEST_F(PurchaseWalk, WhoeverIsLedToTheTitleMeetsWhomTheyHaveDrawnWithoutAnAnswer) {
  constexpr i64 PaidDraw = 71, PaidDrawProduct = 21;
  GoHome();
  server->Set().draw = "new";
  line.Loses = [](auto& url) { return url.ends_with("/roll"); };
  Purchases().PurchaseGacha(PaidDrawProduct, PaidDraw).Forget();
  Get<IErrorHandler>().ThrowError("日付が変わりました。", IErrorHandler::ActionTypes::ReturnToTitle);
  Tap("system/OkButton");
  line.Loses = {};
  Tap("startButton");
  Tap("TextModalWindow/CancelButton");
  Await("GachaBioPerformanceWindow");
}

/// The store may still be starting, or the server be handing out something else. They hear nothing of it, either.
TEST_F(PurchaseWalk, WhoeverLeavesBeforeTheyPayBuysNothing) {
  for (auto& [late, seconds] : std::vector<std::pair<std::string, double>>{
           {"/store/start", 22}, {"/store/start", 45}, {"/vantor/canStart", 6}, {"/purchase", 6}}) {
    SCOPED_TRACE(fmt::format("{} takes {} s", late, seconds));
    line.Detour = [=](auto& url) { return url.ends_with(late) ? seconds : 0; };
    GoHome();
    MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::Gem, SixtyGems + 1}).Forget();
    Await("ShopProductPurchaseWindow/OkButton");
    if (late == "/purchase") {
      Owe();
      for (int i = 0; i < 200 && !Asked("/purchase"); ++i) engine.Pass(0.1);
    }
    Tap("ShopProductPurchaseWindow/OkButton");
    MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
    Await("startButton");
    engine.Pass(8);
    EXPECT_FALSE(HasWindow());
    Tap("startButton");
    Arrive();
    for (int i = 0; i < 200; ++i) {
      CloseWhatIsTold();
      ASSERT_FALSE(IsSeen("TextModalWindow"));
    }
    EXPECT_EQ(Asked("/store/buy"), 0);
  }
}

/// They stay at home meanwhile.
TEST_F(PurchaseWalk, WhatASlowStoreTellsLateComesByItself) {
  server->Store().Open = {{"1", {"walker", "afterschool.gem60"}}};
  line.Detour = [](auto& url) { return url.ends_with("/store/start") ? 40 : 0; };
  GoHome();
  EXPECT_FALSE(server->Store().Open.empty());
  Await("RewardModalWindow", 60);
}

/// The other one comes as home begins.
TEST_F(PurchaseWalk, OfTwoThatWereOwedBothAreToldWhenTheGameEndsWithTheFirst) {
  GoHome();
  auto before = Gems();
  for (i64 product : {SixtyGems, SixtyGems + 1}) {
    server->NewestPlayer()->Add(PendingShopProduct{.ShopProductMasterId = product});
  }
  line.Detour = [](auto& url) { return url.ends_with("/purchase") ? 5 : 0; };
  Start();
  Tap("startButton");
  for (int i = 0; i < 200 && !Asked("/purchase"); ++i) engine.Pass(0.1);
  engine.Pass(1);
  line.Detour = {};
  Start();
  Tap("startButton");
  Tap("RewardModalWindow/OkButton");
  Await("TextModalWindow/CancelButton");
  EXPECT_THAT(TextOf("TextModalWindow/body"), testing::HasSubstr("前回ご購入いただいたもの"));
  EXPECT_GT(Gems(), before + 60);
}

/// By what has come, or by a word where that is a pass. Also when the answer finds them in the next game, which tells
/// nothing of the last one any more.
TEST_F(PurchaseWalk, WhatAPurchaseHasBroughtIsToldOnceToWhoeverWasLedToTheTitle) {
  constexpr i64 Free = 301, RecordPass = 501;
  auto windows = [this] {
    int told = 0;
    for (int i = 0; i < 120; ++i) {
      told += IsSeen("RewardModalWindow/OkButton") || IsSeen("TextModalWindow/CancelButton");
      if (IsSeen("TextModalWindow/CancelButton")) Tap("TextModalWindow/CancelButton");
      CloseWhatIsTold();
    }
    return told;
  };
  for (auto& [product, late] : std::vector<std::pair<i64, std::string>>{
           {SixtyGems, "/purchase"}, {RecordPass, "/purchase"}, {Free, "/data/user"}}) {
    for (double seconds : {4, 14}) {
      SCOPED_TRACE(fmt::format("{}, {} takes {} s", product, late, seconds));
      GoHome();
      line.Loses = [losses = 1](auto& url) mutable { return url.ends_with("/purchase") && losses-- > 0; };
      line.Detour = [=, slow = 1](auto& url) mutable { return url.ends_with(late) && slow-- > 0 ? seconds : 0; };
      auto asked = Asked(late);
      if (product == Free) Purchases().TakeShopProduct(product).Forget();
      else Purchases().PurchaseShop(product).Forget();
      for (int i = 0; i < 100 && Asked(late) == asked; ++i) engine.Pass(0.1);
      for (int expected : {1, 0}) {
        MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
        Await("startButton");
        engine.Pass(6);
        Tap("startButton");
        EXPECT_EQ(windows(), expected);
        Ask(PostApiDebugGiveMoney, 100);
      }
      auto& player = *server->NewestPlayer();
      player.Remove(player.With<&ShopProduct::ShopProductMasterId>(product));
    }
  }
}

/// It was owed, and comes by itself while they leave.
TEST_F(PurchaseWalk, WhatComesByItselfIsToldAlsoToWhoeverHasLeft) {
  GoHome();
  Owe();
  line.Detour = [](auto& url) { return url.ends_with("/purchase") ? 5 : 0; };
  for (int i = 0; i < 200 && !Asked("/purchase"); ++i) engine.Pass(0.1);
  ASSERT_EQ(Asked("/purchase"), 1);
  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  engine.Pass(8);
  Tap("startButton");
  Await("RewardModalWindow", 40);
}

/// Home asks for them by itself, and so does the notice of the purchase. Only the lost answer would have named them.
TEST_F(PurchaseWalk, WhatASubscriptionBringsIsToldWithoutAnAnswer) {
  for (bool isOnPage : {true, false}) {
    SCOPED_TRACE(isOnPage);
    GoHome();
    auto before = Gems();
    line.Loses = [losses = 1](auto& url) mutable { return url.ends_with("/subscription/update") && losses-- > 0; };
    if (isOnPage) {
      Ask(PostApiDebugSubscriptionsSubscribe, 1);
      Tap("TextModalWindow/CancelButton");
    } else {
      ComeHomeTomorrow();
    }
    auto isTold = [&] { return TextOf("RewardModalWindow/titleText").contains("サブスクリプション特典"); };
    for (int i = 0; i < 200 && !isTold(); ++i) CloseWhatIsTold();
    ASSERT_TRUE(isTold());
    engine.Pass(1);
    Picture("subscription_without_answer");
    EXPECT_TRUE(IsSeen("RewardModalWindow/reward"));
    if (isOnPage) EXPECT_EQ(Gems(), before + 500);
    line.Loses = {};
  }
}

/// A pass that is bought after the day's end pays at home, with all else that the new day brings.
TEST_F(PurchaseWalk, ASubscriberWhoBuysAPassOnTheNextDayLosesNothingOfIt) {
  constexpr i64 LoginPass = 502;
  GoHome();
  Ask(PostApiDebugSubscriptionsSubscribe, 1);
  Tap("TextModalWindow/CancelButton");
  Tap("RewardModalWindow/OkButton");
  MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::MissionPass, LoginPass}).Forget();
  Await("ShopProductPurchaseWindow/OkButton");
  server->Set().secondsAhead += 24 * 3600;
  engine.Pass(1);
  Tap("ShopProductPurchaseWindow/OkButton");
  Tap("TextModalWindow/OkButton");
  engine.Pass(2);
  MoveToHome(Navigator()).Forget();
  bool isPassTold = false, isSubscriptionTold = false;
  for (int i = 0; i < 200 && !(isPassTold && isSubscriptionTold); ++i) {
    isPassTold |= IsSeen("LoginPassLoginBonusWindow");
    isSubscriptionTold |= TextOf("RewardModalWindow/titleText").contains("サブスクリプション特典");
    CloseWhatIsTold();
  }
  EXPECT_TRUE(isPassTold);
  EXPECT_TRUE(isSubscriptionTold);
}
