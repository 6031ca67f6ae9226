/*
 * Checks the windows that ask for gems, exchange them and list when they expire, and the color of
 * a currency card. CurrencyTest sets up one purse, and its tests open a window, tap its buttons
 * and read the result from the task. Free gems are spent before paid ones, which decides the
 * expected amounts and whether the shop is offered.
 */
#include "game_ui/currency/currency.h"

#include "api/records/player.h"
#include "api/records/shop.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/ui_color.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Choice = CurrencyConsumptionWindowReturnTypes;

struct CurrencyTest : ScreenTest {
  CurrencyTest() {
    RegisterCurrency(root);
    RegisterItemDetail(root);
    // The paid gems add up to 1,234,687, and to 1,234,987 with the free ones. The game day turns
    // at 05:00: the second gift came one second before that and the third exactly then.
    db.Update({
        Currency{.Id = 1, .Money = 100, .FreeGem = 300},
        PaidGem{.Id = 1, .ReceivedDate = *FromIso("2024-05-01T10:00:00Z"), .Gem = 50},
        PaidGem{.Id = 2, .ReceivedDate = *FromIso("2024-05-02T04:59:59Z"), .Gem = 70},
        PaidGem{.Id = 3, .ReceivedDate = *FromIso("2024-05-02T05:00:00Z"), .Gem = 1'234'567},
    });
  }

  // The same price is listed for free and for paid gems, so "card#1" is the paid one. Pass runs
  // before the task is returned, so the window can be read at once.
  Task<Choice> AskFor(i64 gems, std::string shopUnlock = "") {
    auto opened = OpenCurrencyConsumptionWindow(
        Navigator(), {.HeadText = "引きますか？",
                      .OkButtonText = "引く",
                      .UnlockTriggerDescription = shopUnlock,
                      .Items = {{.Type = CurrencyTypes::Gem, .RequiredQuantity = gems, .GemType = GemTypes::Free},
                                {.Type = CurrencyTypes::Gem, .RequiredQuantity = gems, .GemType = GemTypes::Paid}}});
    Pass();
    return opened;
  }
};

}  // namespace

TEST_F(CurrencyTest, WhoCanPayIsToldWhatGoesFirstAndAgrees) {
  auto answer = AskFor(400);
  EXPECT_EQ(TextOf("itemText"), "無償ジェムから先に消費されます");
  // 300 of the 400 come from the free gems, so the paid ones lose just 100.
  EXPECT_EQ(TextOf("card#1/beforeStockText"), "1,234,687");
  EXPECT_THAT(TextOf("card#1/afterStockText"), testing::EndsWith(">1,234,587"));
  EXPECT_FALSE(Hand::Find("CustomFirstButton"));
  Tap("OkButton");
  EXPECT_EQ(ResultOf(answer), Choice::UseCurrency);
}

TEST_F(CurrencyTest, WhoCannotPayIsSentToTheShopUnlessItIsLocked) {
  auto locked = AskFor(2'000'000, "第1章をクリアすると解放されます");
  EXPECT_FALSE(Hand::Find("OkButton"));
  EXPECT_THAT(TextOf("itemText#1"), HasSubstr("有償ジェムが不足しています"));
  // A locked shop answers with its reason and leaves the window open, which is why it can still be
  // cancelled.
  Tap("CustomFirstButton");
  EXPECT_THAT(toasts.Texts, ElementsAre("第1章をクリアすると解放されます"));
  Tap("CancelButton");
  EXPECT_EQ(ResultOf(locked), Choice::Cancel);

  auto open = AskFor(2'000'000);
  Tap("CustomFirstButton");
  EXPECT_EQ(ResultOf(open), Choice::Shop);
}

TEST_F(CurrencyTest, AnExchangeTakesFreeGemsFirstAndLeadsToTheShopWhenThePaidOnesAreShort) {
  db.Update({PaidGem{.Id = 3, .Gem = 0}});  // 300 free and 120 paid ones are left
  using enum CoreExchangeResultTypes;
  // 420 is exactly what is left. With 421 the same button leads to the shop.
  for (auto [cores, button, result] :
       {std::tuple{420, "OkButton", Available}, {421, "OkButton", Shop}, {1, "CancelButton", None}}) {
    auto answer =
        OpenCoreExchangeWindow(Navigator(), {.Title = "増やしますか？", .AfterValue = 3, .RequiredCoreCount = cores});
    Pass();
    Tap(button);
    EXPECT_EQ(ResultOf(answer), result) << cores;
  }
}

TEST_F(CurrencyTest, PaidGemsOfOneGameDayExpireTogether) {
  auto details = OpenGemDetailWindow(Navigator());
  Pass();
  EXPECT_EQ(TextOf("totalAmountText"), "1,234,987");
  Tap("paidExpiredDateButton");
  auto row = [](const char* name) { return Hand::Find(name); };
  EXPECT_EQ(row("expiry").Get("text").AsText(), "2024/09/29 04:59まで");
  // 50 and 70, received on one game day, share a row.
  EXPECT_EQ(row("expiry").Get("value").AsText(), "120");
  EXPECT_EQ(row("expiry#1").Get("text").AsText(), "2024/09/30 04:59まで");
  // The list of dates lies over the details, so it takes two steps back, each with a Pass to let
  // the window close.
  Hand::Back();
  Pass();
  Hand::Back();
  Pass();
  EXPECT_TRUE(details.IsDone());
}

TEST(CurrencyCard, TheChangeGivesItsColor) {
  struct Case {
    i64 before, after;
    const char* color;
  };
  // A result below zero is red even when it rises, as from -5 to -1, so this is decided before the
  // direction of the change.
  for (auto [before, after, color] :
       {Case{5, -1, UiColor::RedRyb}, Case{-5, -1, UiColor::RedRyb}, Case{5, 4, UiColor::Turquoise},
        Case{5, 6, UiColor::TropicalOrange}, Case{5, 5, UiColor::Arsenic}}) {
    EXPECT_EQ(CardOf({.Before = before, .After = after}).AfterColor, color) << before << " " << after;
  }
}
