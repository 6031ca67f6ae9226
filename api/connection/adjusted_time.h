#pragma once

#include <functional>
#include <optional>

#include "api/records/record.h"
#include "base/container.h"
#include "base/instant.h"

struct AdjustedTimeConstants {
  /// A game day runs from this hour to the same hour of the next day, in the game's zone.
  static constexpr int DailyResetHour = 5;
};

/// The clock for everything that depends on the date: the server's, kept going by the device.
class IAdjustedTime {
 public:
  virtual ~IAdjustedTime() = default;
  virtual Instant Now() const = 0;

  static Instant GetNextDailyResetTime(Instant after);
  Instant NextDailyResetTime() const { return GetNextDailyResetTime(Now()); }
  /// Of the game's day, which is the reset before.
  static Instant StartOfDay(Instant at);
  Instant StartOfDay() const { return StartOfDay(Now()); }
  Instant NextWeeklyResetTime() const;
  Instant NextMonthlyResetTime() const;
  Instant NextWeeklyShopResetTime() const;
};

class IAdjustedTimeOnEntry {
 public:
  virtual ~IAdjustedTimeOnEntry() = default;
  /// Server dates count only while the player is signed in.
  virtual void Initialize(std::function<bool()> isLogined) = 0;
  virtual void SetServerDate(Instant date) = 0;
  /// A development server's own date. From the first one on, plain dates no longer count.
  virtual void SetServerWarpedDate(Instant date) = 0;
};

class AdjustedTime : public IAdjustedTime, public IAdjustedTimeOnEntry {
 public:
  using Exposes = Interfaces<IAdjustedTime, IAdjustedTimeOnEntry>;

  void Initialize(std::function<bool()> isLogined) override { this->isLogined = std::move(isLogined); }
  void SetServerDate(Instant date) override;
  void SetServerWarpedDate(Instant date) override;
  Instant Now() const override;

 private:
  void Take(Instant date);

  struct Known {
    Instant Date;
    Instant::Duration At;  // on the clock that nobody can set
  };
  std::optional<Known> server;
  std::function<bool()> isLogined;
  bool useWarpDate = false;
};

/// Which bounds of a period belong to it.
enum class Bounds { None, Start, End, Both };

/// Missing bounds are open.
bool IsWithin(Instant now, opt<Instant> start, opt<Instant> end, Bounds included = Bounds::Both);
