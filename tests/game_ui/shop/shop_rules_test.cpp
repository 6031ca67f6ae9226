#include "game_ui/shop/shop_rules.h"

#include "game_ui/services/products.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;

/// The shop's week begins on Thursday at five, as its day does. It is Wednesday, noon.
TEST_F(RulesTest, PurchasesCountForTheirPeriod) {
  using enum ShopProductCategories;
  struct Case {
    ShopProductMaster product;
    const char* boughtAt;
    i32 count;
    const char* text;
    bool isSoldOut;
  };
  for (auto& [product, boughtAt, count, text, isSoldOut] : std::vector<Case>{
           {{.Id = 1, .Category = Daily, .DailyLimit = 2}, "2024-05-01T04:59:00Z", 2, "購入回数：2/2", false},
           {{.Id = 1, .Category = Daily, .DailyLimit = 2}, "2024-05-01T05:01:00Z", 2, "購入回数：0/2", true},
           {{.Id = 1, .Category = Weekly, .WeeklyLimit = 1}, "2024-04-25T04:00:00Z", 1, "購入回数：1/1", false},
           {{.Id = 1, .Category = Weekly, .WeeklyLimit = 1}, "2024-04-25T06:00:00Z", 1, "購入回数：0/1", true},
           {{.Id = 1, .Category = Monthly, .MonthlyLimit = 3}, "2024-05-01T04:00:00Z", 3, "購入回数：3/3", false},
           {{.Id = 1, .Category = Monthly, .MonthlyLimit = 3}, "2024-05-01T06:00:00Z", 1, "購入回数：2/3", false},
           {{.Id = 1, .Category = Event, .OverallLimit = 3}, "2023-01-01T00:00:00Z", 4, "購入回数：0/3", true},
           {{.Id = 1, .Category = Gem}, "2024-05-01T06:00:00Z", 99, "購入回数：無制限", false},
       }) {
    db.Update({product,
               ShopProduct{.Id = 1, .ShopProductMasterId = 1, .BoughtDate = *FromIso(boughtAt), .BoughtCount = count}});
    EXPECT_EQ(AllowanceOf(db, time, product).Text(), text) << boughtAt;
    EXPECT_EQ(IsSoldOut(db, time, product), isSoldOut) << boughtAt;
  }
}

TEST_F(RulesTest, AnOwnedMemoryIsNotSoldAndAPackNamesIt) {
  using enum ThingTypes;
  db.Update({MemoryMaster{.Id = 7, .Name = "帰りの電車"}, ItemMaster{.Id = 21002, .Name = "青葉メダル"},
             ShopProductThingMaster{.Id = 1, .ShopProductPackageMasterId = 1, .ThingType = Memory, .ThingId = 7},
             ShopProductThingMaster{
                 .Id = 2, .ShopProductPackageMasterId = 2, .ThingType = Memory, .ThingId = 7, .ThingQuantity = 1},
             ShopProductThingMaster{.Id = 3, .ShopProductPackageMasterId = 2, .ThingType = Item, .ThingId = 21002}});
  ShopProductMaster alone{.Id = 1, .ShopProductPackageMasterId = 1}, pack{.Id = 2, .ShopProductPackageMasterId = 2};
  EXPECT_FALSE(IsSoldOut(db, time, alone));
  EXPECT_EQ(OwnedMemoryNote(db, pack), "");
  db.Update({::Memory{.Id = 1, .MMemoryId = 7}});
  EXPECT_TRUE(IsSoldOut(db, time, alone));
  EXPECT_FALSE(IsSoldOut(db, time, pack));
  EXPECT_EQ(OwnedMemoryNote(db, pack), "※メモリー「帰りの電車」は、すでにお持ちです");
}

TEST_F(RulesTest, ProductsAreOfferedFromTheirStartUntilTheirEnd) {
  auto now = time.Now();
  constexpr std::chrono::seconds Second(1);
  db.Update({ShopProduct{.Id = 1, .ShopProductMasterId = 7, .BoughtCount = 1}});
  EXPECT_TRUE(IsOnSale(db, {.Id = 1}, now));
  EXPECT_TRUE(IsOnSale(db, {.Id = 1, .StartDate = now, .EndDate = now + Second}, now));
  EXPECT_FALSE(IsOnSale(db, {.Id = 1, .StartDate = now + Second}, now));
  EXPECT_FALSE(IsOnSale(db, {.Id = 1, .EndDate = now}, now));
  EXPECT_TRUE(IsOnSale(db, {.Id = 1, .BeforeShopProductMasterId = 7}, now));
  EXPECT_FALSE(IsOnSale(db, {.Id = 1, .BeforeShopProductMasterId = 8}, now));
}

TEST_F(RulesTest, PricesAndTimesAreWrittenOnTheCard) {
  db.Update({PlatformProductMaster{.Id = 3, .Price = 1220}});
  EXPECT_EQ(PriceOf({.PriceMoney = 5000, .PriceGem = 3}).Text(), "5,000");
  EXPECT_EQ(PriceOf({.PriceGem = 150000}).Text(), "有償 150K");
  EXPECT_EQ(PriceOf({.PlatformProductMasterId = 3}).Text(), "1,220");
  EXPECT_EQ(PriceOf({.IsFree = true}).Text(), "無料");
  auto now = time.Now();
  using namespace std::chrono_literals;
  EXPECT_EQ(RemainingText(now, now + 51h + 4min + 5s), "残り2日3時間4分");
  EXPECT_EQ(RemainingText(now, now + 42s), "残り0時間0分42秒");
  EXPECT_EQ(RemainingText(now, now), "販売期間終了");
}
