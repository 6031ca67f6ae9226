#include "api/connection/adjusted_time.h"

#include <gtest/gtest.h>

#include "api/connection/game_zone.h"
#include "engine/device.h"

namespace {

Instant At(const char* iso) { return *FromIso(iso); }

struct Clock : IAdjustedTime {
  Instant now;
  Instant Now() const override { return now; }
};

}  // namespace

TEST(AdjustedTime, ResetsComeInTheZoneOfTheGame) {
  SetGameZone("Asia/Tokyo");
  struct Case {
    const char *now, *daily, *weekly, *monthly, *shop;
  };
  for (auto& [now, daily, weekly, monthly, shop] : std::vector<Case>{
           // A Monday, a second before the reset and at it.
           {"2026-06-01T04:59:59", "2026-06-01", "2026-06-01", "2026-06-01", "2026-06-04"},
           {"2026-06-01T05:00:00", "2026-06-02", "2026-06-08", "2026-07-01", "2026-06-04"},
           // A Thursday, and the last hour of a year.
           {"2026-12-31T06:00:00", "2027-01-01", "2027-01-04", "2027-01-01", "2027-01-07"},
           {"2026-12-31T23:30:00", "2027-01-01", "2027-01-04", "2027-01-01", "2027-01-07"},
           // A Sunday and a Wednesday.
           {"2026-06-07T23:00:00", "2026-06-08", "2026-06-08", "2026-07-01", "2026-06-11"},
           {"2026-06-10T12:00:00", "2026-06-11", "2026-06-15", "2026-07-01", "2026-06-11"},
       }) {
    auto inTokyo = [](std::string text) { return At((text + "+09:00").c_str()); };
    auto reset = [&](std::string day) { return inTokyo(day + "T05:00:00"); };
    Clock clock;
    clock.now = inTokyo(now);
    EXPECT_EQ(clock.NextDailyResetTime(), reset(daily)) << now;
    EXPECT_EQ(clock.NextWeeklyResetTime(), reset(weekly)) << now;
    EXPECT_EQ(clock.NextMonthlyResetTime(), reset(monthly)) << now;
    EXPECT_EQ(clock.NextWeeklyShopResetTime(), reset(shop)) << now;
  }
  SetGameZone("");
}

TEST(AdjustedTime, ADayBeginsAtItsResetAlsoWhereItHasAnotherLength) {
  SetGameZone("Europe/Berlin");  // an hour is missing at two in the night of 2026-03-29
  for (auto& [now, start] : {std::pair("2026-03-29T02:59:59Z", "2026-03-28T04:00:00Z"),
                             {"2026-03-29T03:00:00Z", "2026-03-29T03:00:00Z"},
                             {"2026-03-30T02:59:59Z", "2026-03-29T03:00:00Z"}}) {
    EXPECT_EQ(IAdjustedTime::StartOfDay(At(now)), At(start)) << now;
  }
  SetGameZone("");
}

TEST(AdjustedTime, TheServersClockGoesOnWithTheDevice) {
  bool signedIn = false;
  AdjustedTime clock;
  clock.Initialize([&] { return signedIn; });
  Device::SetNow(At("2026-01-01T11:58:00Z"));
  clock.SetServerDate(At("2026-01-01T12:00:00Z"));
  EXPECT_EQ(clock.Now(), At("2026-01-01T11:58:00Z"));

  signedIn = true;
  clock.SetServerDate(At("2026-01-01T12:00:00Z"));
  Device::SetNow(At("2026-01-01T11:59:00Z"));
  EXPECT_EQ(clock.Now(), At("2026-01-01T12:01:00Z"));

  clock.SetServerWarpedDate(At("2030-01-01T00:00:00Z"));
  clock.SetServerDate(At("2026-01-01T12:00:00Z"));
  EXPECT_EQ(clock.Now(), At("2030-01-01T00:00:00Z"));
  Device::SetNow({});
}

TEST(AdjustedTime, WhetherABoundBelongsToThePeriodIsSaidForEach) {
  auto before = At("2026-01-01"), start = At("2026-01-02"), end = At("2026-01-03");
  EXPECT_TRUE(IsWithin(start, start, end));
  EXPECT_TRUE(IsWithin(end, start, end));
  EXPECT_FALSE(IsWithin(before, start, end));
  EXPECT_FALSE(IsWithin(start, start, end, Bounds::None));
  EXPECT_FALSE(IsWithin(start, start, end, Bounds::End));
  EXPECT_FALSE(IsWithin(end, start, end, Bounds::Start));
  EXPECT_TRUE(IsWithin(before, {}, end));
  EXPECT_TRUE(IsWithin(end, start, {}, Bounds::None));
}
