/*
 * Checks which banners the banner service shows and what remaining time it writes on them. Banner
 * makes a row that is visible by default, and each test changes only the fields it is about. The
 * service reads the database, the clock and the build configuration anew on every call, so a test
 * can change them in between and ask again.
 */
#include "api/records/event.h"
#include "api/records/home.h"
#include "api/records/shop.h"
#include "app/application_configuration.h"
#include "game_ui/services/banner_service.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

/// It is noon on the first of May 2024, on a desktop.
struct BannerTest : RulesTest {
  ApplicationConfiguration build;
  BannerService service{db, time, build};
  BannerTest() { build.GamePlatform = GamePlatforms::Vantor; }

  Instant InHours(int hours) const { return time.Date + std::chrono::hours(hours); }
  // Began an hour ago, has no end and suits the platform set in the constructor, so a test row
  // disappears only through what the test changes.
  BannerMaster Banner(i64 id, JumpTypes type = {}, opt<i64> target = {}) const {
    return {.Id = id,
            .StartDate = InHours(-1),
            .JumpType = type,
            .JumpTargetId = target,
            .VisibleRatingFlags = RatingFlags::ShowNormal,
            .VisibleDeviceFlags = DeviceFlags::Client | DeviceFlags::AppStore};
  }
  static std::vector<i64> Ids(const std::vector<BannerArgs>& banners) {
    std::vector<i64> ids;
    for (auto& banner : banners) ids.push_back(banner.Id);
    return ids;
  }
};

TEST_F(BannerTest, OnlyWhatHoldsForThisPlayerNowIsShown) {
  // Banner 3 starts and banner 4 ends at this very moment, and neither is shown: both limits are
  // exclusive. Banner 1 has the higher Order and therefore comes last despite its smaller id.
  auto last = Banner(1), first = Banner(2), early = Banner(3), late = Banner(4), rated = Banner(5),
       elsewhere = Banner(6);
  last.Order = 2;
  early.StartDate = InHours(0);
  late.EndDate = InHours(0);
  rated.VisibleRatingFlags = RatingFlags::ShowAdult;
  elsewhere.VisibleDeviceFlags = DeviceFlags::Web | DeviceFlags::AppStore;
  db.Update({last, first, early, late, rated, elsewhere});
  EXPECT_THAT(Ids(service.AcquireBanners()), ElementsAre(2, 1));

  // Banner 6 names this platform but not the one before. Its Order is the default one, so it comes
  // ahead of banner 1.
  build.GamePlatform = GamePlatforms::AppStore;
  EXPECT_THAT(Ids(service.AcquireBanners()), ElementsAre(2, 6, 1));
  build.GamePlatform = GamePlatforms::Unknown;
  EXPECT_THAT(service.AcquireBanners(), IsEmpty());
}

TEST_F(BannerTest, WhatThePlayerHasIsNotAdvertised) {
  // Banner 3 names no subscription, so owning one cannot hide it.
  db.Update({Banner(1, JumpTypes::LimitedTimeShop, 7), Banner(2, JumpTypes::Subscription, 8),
             Banner(3, JumpTypes::Subscription)});
  EXPECT_THAT(Ids(service.AcquireBanners()), ElementsAre(1, 2, 3));
  db.Update({ShopProduct{.Id = 1, .ShopProductMasterId = 7}, Subscription{.Id = 1, .SubscriptionMasterId = 8}});
  EXPECT_THAT(Ids(service.AcquireBanners()), ElementsAre(3));
  // Replaces the running subscription with a closed one, which no longer counts as owned, so
  // banner 2 returns.
  db.Update({Subscription{.Id = 1, .SubscriptionMasterId = 8, .IsClosed = true}});
  EXPECT_THAT(Ids(service.AcquireBanners()), ElementsAre(2, 3));
}

TEST_F(BannerTest, EventsTellHowLongTheyLast) {
  auto ending = Banner(1, JumpTypes::EventTop, 10);
  ending.EndDate = InHours(30);
  db.Update({ending, Banner(2, JumpTypes::EventTop, 11), Banner(3, JumpTypes::EventTop, 99), Banner(4),
             EventGroupMaster{.Id = 10, .QuestCloseDate = InHours(5), .EndDate = InHours(53)},
             EventGroupMaster{.Id = 11, .QuestCloseDate = InHours(0), .EndDate = InHours(1)}});
  // The plain list counts to the end of the banner itself: 30 hours are one day and six hours.
  // Banner 2 has no end and gets an empty text.
  EXPECT_EQ(service.AcquireBanners()[0].ExpireDate, "あと1日6時間");
  EXPECT_EQ(service.AcquireBanners()[1].ExpireDate, "");
  // The header counts to QuestCloseDate instead. Group 11 closes right now and drops out, banner 3
  // points to a group that has no row, and banner 4 leads to no event.
  auto header = service.AcquireEventBannersForHeader();
  EXPECT_THAT(Ids(header), ElementsAre(1));
  EXPECT_EQ(header[0].ExpireDate, "あと5時間0分");
  // Here an event stays until its EndDate. While its quests are open the time still runs to their
  // close, five hours rather than 53.
  auto questTop = service.AcquireEventBannersForQuestTop();
  EXPECT_THAT(Ids(questTop), ElementsAre(1, 2));
  EXPECT_EQ(questTop[0].ExpireDate, header[0].ExpireDate);
  EXPECT_EQ(questTop[1].ExpireDate, "あと1時間0分") << "until then its rewards can be received";
}
