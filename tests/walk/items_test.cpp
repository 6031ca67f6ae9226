#include <functional>

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "base/text_format.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/shop/shop.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 PresentBox = 22001, ChoiceBox = 22002, LivePoints = 21005, LiveExchange = 12;

struct ItemsWalk : Walk {
  template <class T>
  one<T> Own() {
    return server->NewestPlayer()->Only<T>();
  }
  i64 Stock(i64 item) { return server->NewestPlayer()->With<&Item::ItemMasterId>(item)->Stock; }
  void Open(std::string page, std::string item) {
    Navigator().MoveToComponent(page).Forget();
    Await(item);
    engine.Pass(1.5);
  }
  void ReadRewards() {
    Await("RewardModalWindow");
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
    engine.Pass(1);
  }
};

}  // namespace

/// Paid once, handed out once, and the shelf knows how many are left.
TEST_F(ItemsWalk, ThingsAreExchangedUntilTheyAreSoldOut) {
  GoHome();
  Open("GameUi/Exchange", "offer#0");
  Picture("exchange");
  auto money = Own<Currency>()->Money;
  Tap("offer#0");
  Await("ExchangeConfirmationWindow");
  engine.Pass(1);
  Tap("ExchangeConfirmationWindow/MinusIntervalButton");  // there is no less than one
  Tap("ExchangeConfirmationWindow/MaxButton");
  engine.Pass(0.5);
  Picture("exchange_confirmation");
  EXPECT_THAT(TextOf("ExchangeConfirmationWindow/afterStockText"), testing::EndsWith(ToUiString(money - 3 * 3000)));
  Tap("ExchangeConfirmationWindow/OkButton");
  ReadRewards();
  EXPECT_EQ(Own<Currency>()->Money, money - 3 * 3000);
  Picture("exchange_sold_out");

  Tap("resetButton");
  Await("CurrencyConsumptionWindow");
  Tap("CurrencyConsumptionWindow/OkButton");
  engine.Pass(1);
  EXPECT_TRUE(server->NewestPlayer()->All<ExchangeThing>().empty());

  Tap("tab#1");
  engine.Pass(1);
  Picture("exchange_weekly");
  Tap("category#2");
  engine.Pass(1);
  Picture("exchange_items");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ItemsWalk, AStudentWhoComesByAnExchangeIntroducesHerself) {
  GoHome();
  Get<IApiClient>()(PostApiDebugGiveItem, LivePoints, opt<i32>(500)).Forget();
  engine.Pass(1);
  MoveTo(Navigator(), ExchangeArgs{.FirstExchangeMasterId = LiveExchange}).Forget();
  Await("offer#0");
  engine.Pass(1.5);
  auto students = server->NewestPlayer()->All<Character>().size();
  Tap("offer#0/icon");
  Await("CharacterDetailWindow");
  engine.Pass(1);
  Picture("exchange_offered");
  EXPECT_TRUE(IsSeen("atBest")) << "she can be seen as she could become";
  Hand::Back();
  engine.Pass(1);
  Tap("offer#0");
  Await("ExchangeConfirmationWindow");
  engine.Pass(1);
  Picture("exchange_student");
  Tap("ExchangeConfirmationWindow/OkButton");
  Await("entrance");
  engine.Pass(1);
  Picture("exchange_entrance");
  Tap("entrance");
  Await("studentCard");
  engine.Pass(1);
  Picture("exchange_card");
  auto& newest = *server->NewestPlayer()->All<Character>().back()->CharacterMasterId;
  EXPECT_EQ(TextOf("studentCard/studentName"), newest.CharacterBaseMasterId->Name);
  Tap("studentCard");
  Await("RewardModalWindow");
  engine.Pass(1);
  Picture("exchange_reward");
  Tap("RewardModalWindow/OkButton");
  engine.Pass(1);
  Picture("exchange_after");
  EXPECT_EQ(server->NewestPlayer()->All<Character>().size(), students + 1);
  EXPECT_EQ(Stock(LivePoints), 300);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ItemsWalk, ARefusedExchangeCostsNothingAndSaysSo) {
  GoHome();
  Open("GameUi/Exchange", "offer#0");
  auto money = Own<Currency>()->Money;
  Tap("offer#0");
  Await("ExchangeConfirmationWindow");
  engine.Pass(1);
  server->Set().fault = "混みあっています";
  Tap("ExchangeConfirmationWindow/OkButton");
  engine.Pass(2);
  server->Set().fault.clear();
  EXPECT_FALSE(IsSeen("RewardModalWindow"));
  Tap("TextModalWindow/CancelButton");
  Await("ExchangeConfirmationWindow");
  EXPECT_EQ(Own<Currency>()->Money, money);
  Tap("ExchangeConfirmationWindow/CancelButton");
  engine.Pass(1);
  EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
}

/// A box of which one thing is taken, one that gives everything, and what students grow by.
TEST_F(ItemsWalk, BoxesAreOpenedAndThingsLookedAt) {
  GoHome();
  Open("GameUi/ItemList", "thing#0");
  Picture("items");
  auto boxes = Stock(PresentBox), choices = Stock(ChoiceBox);
  EXPECT_EQ(TextOf("thing#1/LowerRightText"), std::to_string(boxes));
  Tap("thing#2");
  Await("ItemContainerWindow");
  engine.Pass(1);
  Tap("ItemContainerWindow/OkButton");  // refused as long as nothing is chosen
  engine.Pass(1);
  Tap("ItemContainerWindow/content#1");
  engine.Pass(0.5);
  Picture("item_choice");
  Tap("ItemContainerWindow/OkButton");
  ReadRewards();
  EXPECT_EQ(Stock(ChoiceBox), choices - 1);
  Tap("thing#1");
  Await("ItemContainerWindow");
  engine.Pass(1);
  Picture("item_boxes");
  Tap("ItemContainerWindow/MinusIntervalButton");
  Tap("ItemContainerWindow/OkButton");
  ReadRewards();
  EXPECT_EQ(Stock(PresentBox), boxes - 1);

  Tap("category#1");
  engine.Pass(1);
  Picture("items_materials");
  Tap("thing#0");
  Await("ItemDetailWindow");
  Tap("ItemDetailWindow/CancelButton");
  engine.Pass(1);
  Tap("category#2");
  engine.Pass(1);
  Picture("items_memories");
  Tap("thing#0");
  Await("screenOnButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ItemsWalk, GiftCodesWorkOnce) {
  GoHome();
  Navigator().OpenWindow("GameUi/SerialCodeWindow").Forget();
  Await("codeInput");
  engine.Pass(1);
  Picture("gift_code");
  auto enter = [&](const std::string& code) {
    EXPECT_EQ(Hand::Type("codeInput", code), "");
    engine.Pass(0.3);
    Tap("SerialCodeWindow/OkButton");
    engine.Pass(1);
  };
  enter("AOBA-KUJI-1");
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  EXPECT_EQ(TextOf("codeInput"), "");
  enter("AOBA-101");
  ReadRewards();
  enter("AOBA-101");
  EXPECT_FALSE(IsSeen("RewardModalWindow"));
  EXPECT_TRUE(IsSeen("codeInput"));
  EXPECT_EQ(TextOf("codeInput"), "AOBA-101") << "the player may mend it";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The player goes back to the title while the answer is on its way.
TEST_F(ItemsWalk, WhatNoPageCanShowAnyMoreIsToldAtHome) {
  constexpr i64 Bread = 303;
  auto exchange = [&] {
    Open("GameUi/Exchange", "offer#0");
    Tap("offer#0");
    return "ExchangeConfirmationWindow/OkButton";
  };
  auto box = [&] {
    Ask(PostApiDebugGiveItem, PresentBox, opt<i32>(1));
    Open("GameUi/ItemList", "thing#1");
    Tap("thing#1");
    return "ItemContainerWindow/OkButton";
  };
  auto code = [&] {
    Navigator().OpenWindow("GameUi/SerialCodeWindow").Forget();
    Await("codeInput");
    engine.Pass(1);
    EXPECT_EQ(Hand::Type("codeInput", "AOBA-101"), "");
    return "SerialCodeWindow/OkButton";
  };
  auto purchase = [&] {
    MoveTo(Navigator(), ShopArgs{ShopCategoryTypes::General, Bread}).Forget();
    return "ShopProductPurchaseWindow/OkButton";
  };
  constexpr double Answer = 3;
  for (auto& [begin, leftAt] : std::vector<std::pair<std::function<std::string()>, double>>{
           {exchange, 1}, {exchange, Answer - 0.1}, {box, 1}, {box, Answer - 0.1}, {code, 1}, {purchase, 1}}) {
    GoHome();
    auto button = begin();
    SCOPED_TRACE(button);
    Await(button);
    engine.Pass(1);
    line.Delay = Answer;
    EXPECT_EQ(Hand::Tap(button), "");
    engine.Pass(leftAt);
    MoveToStartScene(Navigator()).Forget();
    for (int i = 0; i < 30; ++i) {
      engine.Pass(0.5);
      EXPECT_FALSE(HasWindow());
    }
    line.Delay = 0.1;
    Tap("startButton");
    Await("RewardModalWindow", 40);
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Or the call is lost on its way there. Both are paid for once, and told where the player stands.
TEST_F(ItemsWalk, WhatIsExchangedOrOpenedWithoutAnAnswerIsThereAllTheSame) {
  GoHome();
  auto boxes = Stock(PresentBox);
  for (bool hasArrived : {false, true}) {
    for (std::string page : {"Exchange", "ItemList"}) {
      SCOPED_TRACE(page);
      bool isExchange = page == "Exchange";
      Open("GameUi/" + page, isExchange ? "offer#0" : "thing#1");
      Tap(isExchange ? "offer#0" : "thing#1");
      std::string window = isExchange ? "ExchangeConfirmationWindow" : "ItemContainerWindow";
      Await(window + "/OkButton");
      engine.Pass(1);
      Tap(window + "/MinusIntervalButton");
      server->Set().losesAnswers = hasArrived;
      server->Set().callsUntilDrop = 0;
      Tap(window + "/OkButton");
      ReadRewards();
    }
  }
  EXPECT_EQ(server->NewestPlayer()->All<ExchangeThing>()[0]->Quantity, 2);
  EXPECT_EQ(Stock(PresentBox), boxes - 2);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// What was exchanged the day before no longer counts then, and tells nothing of the call.
TEST_F(ItemsWalk, AnExchangeThatIsLostAsTheDayEndsIsMade) {
  GoHome();
  auto exchange = [this](auto before) {
    Open("GameUi/Exchange", "offer#0");
    Tap("offer#0");
    Await("ExchangeConfirmationWindow/OkButton");
    engine.Pass(1);
    before();
    Tap("ExchangeConfirmationWindow/OkButton");
    ReadRewards();
  };
  exchange([] {});
  exchange([this] {
    server->Set().secondsAhead += 24 * 3600;
    server->Set().callsUntilDrop = 0;
  });
  EXPECT_THAT(server->NewestPlayer()->All<ExchangeThing>(), testing::SizeIs(1));
}

TEST_F(ItemsWalk, GuardsOfTheMazeCanBeLookedUp) {
  GoHome();
  Open("GameUi/Encyclopedia", "guarder#0");
  Picture("encyclopedia");
  Tap("guarder#0");  // whose pilot the player doesn't know
  EXPECT_FALSE(IsSeen("screenOnButton"));
  Tap("guarder#4");
  Await("screenOnButton");
  engine.Pass(1.5);
  Picture("encyclopedia_detail");
  Tap("illustration#1");
  engine.Pass(1);
  Picture("encyclopedia_story");
  Tap("screenOnButton");
  engine.Pass(1);
  Picture("encyclopedia_alone");
  auto before = Hand::Find("rawImage").Get("key");
  EXPECT_EQ(Hand::Drag("screenOffButton", {-400, 0}), "");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("illustration#1"));
  EXPECT_NE(Hand::Find("rawImage").Get("key"), before);
  Tap("screenOnButton");
  engine.Pass(1);
  Tap("screenOffButton");
  EXPECT_TRUE(IsSeen("illustration#1"));
  EXPECT_THAT(errors, testing::IsEmpty());
}
