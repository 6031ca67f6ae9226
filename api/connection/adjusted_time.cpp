#include "api/connection/adjusted_time.h"

#include "api/connection/game_zone.h"
#include "base/log.h"
#include "engine/device.h"

namespace {

constexpr int Monday = 1, Thursday = 4;

/// The reset of a day, or of one so many days later, some of which have 23 hours or 25.
Instant ResetOf(const GameDate& day, int later = 0) {
  return GameDate{
      .Year = day.Year, .Month = day.Month, .Day = day.Day + later, .Hour = AdjustedTimeConstants::DailyResetHour}
      .ToInstant();
}

Instant NextResetOn(int weekday, Instant now) {
  auto today = GameDate::From(now);
  auto days = (weekday + 7 - today.Weekday) % 7;
  auto reset = ResetOf(today, days);
  return now < reset ? reset : ResetOf(today, days + 7);
}

}  // namespace

Instant IAdjustedTime::GetNextDailyResetTime(Instant after) {
  auto day = GameDate::From(after);
  return day.Hour < AdjustedTimeConstants::DailyResetHour ? ResetOf(day) : ResetOf(day, 1);
}

Instant IAdjustedTime::StartOfDay(Instant at) {
  auto day = GameDate::From(at);
  return ResetOf(day, day.Hour < AdjustedTimeConstants::DailyResetHour ? -1 : 0);
}

Instant IAdjustedTime::NextWeeklyResetTime() const { return NextResetOn(Monday, Now()); }
Instant IAdjustedTime::NextWeeklyShopResetTime() const { return NextResetOn(Thursday, Now()); }

Instant IAdjustedTime::NextMonthlyResetTime() const {
  auto first = GameDate::From(Now());
  first.Day = 1;
  if (Now() < ResetOf(first)) return ResetOf(first);
  ++first.Month;
  return ResetOf(first);
}

void AdjustedTime::SetServerDate(Instant date) {
  if (!useWarpDate) Take(date);
}

void AdjustedTime::SetServerWarpedDate(Instant date) {
  if (!std::exchange(useWarpDate, true)) {
    server.reset();
    Log::Info("use warped date while game is running");
  }
  Take(date);
}

void AdjustedTime::Take(Instant date) {
  if (isLogined && isLogined()) server = {date, Device::Elapsed()};
}

Instant AdjustedTime::Now() const { return server ? server->Date + (Device::Elapsed() - server->At) : Device::Now(); }

bool IsWithin(Instant now, opt<Instant> start, opt<Instant> end, Bounds included) {
  auto has = [&](Bounds bound) { return included == bound || included == Bounds::Both; };
  bool begun = !start || *start < now || (has(Bounds::Start) && *start == now);
  bool over = end && (*end < now || (!has(Bounds::End) && *end == now));
  return begun && !over;
}
