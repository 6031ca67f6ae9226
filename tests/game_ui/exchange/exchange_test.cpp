/*
 * Checks what an exchange offer costs, how often it can still be taken, when it is sold out and
 * how its discount is worded. The tests build offers in place and judge them against the store
 * that the fixture fills. Offer 1 has been exchanged before and offer 2 has not, so an offer's id
 * decides whether a limit is already partly used.
 */
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/exchange/exchange_rules.h"

namespace {

constexpr i64 Medal = 7, Frame = 3;

/// The player has 1,000 of money, 50 free and many paid gems, and 25 medals, and has exchanged offer 1 twice.
struct ExchangeTest : testing::Test {
  IMemoryDB db;
  ExchangeTest() {
    db.Update({ItemMaster{.Id = Medal, .Name = "メダル"}, Item{.Id = 1, .ItemMasterId = Medal, .Stock = 25},
               Currency{.Id = 1, .Money = 1000, .FreeGem = 50}, PaidGem{.Id = 1, .Gem = 9999},
               ExchangeThing{.Id = 1, .ExchangeThingMasterId = 1, .Quantity = 2},
               ThumbnailFrame{.Id = 1, .ThumbnailFrameMasterId = Frame}});
  }
};

}  // namespace

TEST_F(ExchangeTest, ThePlayerExchangesAsOftenAsTheyCanPayAndMay) {
  struct Case {
    ExchangeThingMaster offer;
    CurrencyTypes currency;
    i64 price;
    // Goes below zero when the limit is smaller than what has been exchanged: a limit of 1 less 2
    // exchanges is -1.
    i32 most;
  };
  using enum CurrencyTypes;
  // Counts round down: 1000 / 300 gives 3, and 25 medals at the discounted 5 give 5. Where gems
  // and money are both required, money is the currency. The trophy stops at 1 although the money
  // would do for 10, and a price of 0 gives 0.
  for (auto& [offer, currency, price, most] : std::vector<Case>{
           {{.Id = 2, .RequiredMoney = 1, .RequiredQuantity = 300}, Money, 300, 3},
           {{.Id = 2, .RequiredGem = 1, .RequiredMoney = 1, .RequiredQuantity = 300}, Money, 300, 3},
           {{.Id = 2, .RequiredGem = 1, .RequiredQuantity = 20}, Gem, 20, 2},  // paid ones don't count
           {{.Id = 2, .RequiredItemMasterId = Medal, .RequiredQuantity = 10, .DiscountRequiredQuantity = 5},
            Item,
            5,
            5},
           {{.Id = 1, .RequiredMoney = 1, .RequiredQuantity = 1, .ExchangeLimit = 3}, Money, 1, 1},
           {{.Id = 1, .RequiredMoney = 1, .RequiredQuantity = 1, .ExchangeLimit = 1}, Money, 1, -1},
           {{.Id = 2, .RequiredMoney = 1, .RequiredQuantity = 100, .ThingType = ThingTypes::Trophy}, Money, 100, 1},
           {{.Id = 2, .RequiredMoney = 1, .RequiredQuantity = 0}, Money, 0, 0}}) {
    EXPECT_EQ(PriceOf(offer).Currency, currency);
    EXPECT_EQ(PriceOf(offer).Amount, price);
    EXPECT_EQ(MostExchanges(db, offer), most) << price;
  }
}

TEST_F(ExchangeTest, WhatIsOwnedOrUsedUpIsSoldOut) {
  // Without a limit, two earlier exchanges don't use the offer up.
  EXPECT_FALSE(IsSoldOut(db, {.Id = 1}));
  EXPECT_FALSE(IsSoldOut(db, {.Id = 1, .ExchangeLimit = 3}));
  EXPECT_TRUE(IsSoldOut(db, {.Id = 1, .ExchangeLimit = 2}));
  EXPECT_TRUE(IsSoldOut(db, {.Id = 1, .ExchangeLimit = 1}));
  // Offer 2 was never exchanged, so owning the frame is enough.
  EXPECT_TRUE(IsSoldOut(db, {.Id = 2, .ThingType = ThingTypes::ThumbnailFrame, .ThingId = Frame}));
  EXPECT_FALSE(IsSoldOut(db, {.Id = 2, .ThingType = ThingTypes::ThumbnailFrame, .ThingId = Frame + 1}));
}

TEST_F(ExchangeTest, DiscountsAreToldInPercent) {
  EXPECT_EQ(DiscountText({.RequiredQuantity = 100}), "");
  EXPECT_EQ(DiscountText({.RequiredQuantity = 100, .DiscountRequiredQuantity = 80}), "20%OFF");
  // (3 - 2) / 3 is not rounded to whole percent but told to 15 digits.
  EXPECT_EQ(DiscountText({.RequiredQuantity = 3, .DiscountRequiredQuantity = 2}), "33.3333333333333%OFF");
  EXPECT_EQ(DiscountText({.RequiredQuantity = 0, .DiscountRequiredQuantity = 0}), "");
}
