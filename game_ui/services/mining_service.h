#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;
struct MiningRewardMaster;
struct MiningStageMaster;
struct RewardMaster;

struct MiningLevelProgress {
  i32 Level{};
  i32 Point{}, NextLevelPoint{};  // none at the highest level
  one<RewardMaster> NextLevelReward;
};

struct TotalTimeReward {
  ThingTypes ThingType{};
  i64 ThingId{};
  i64 Quantity{};
  bool operator==(const TotalTimeReward&) const = default;
};

/// What the mine yields while the player is away. The server pays out; these are the same amounts, to be shown.
class IMiningService {
 public:
  virtual ~IMiningService() = default;
  /// Without a stage the mine stands still.
  virtual i64 CalculateQuantityPerHour(const MiningRewardMaster& reward, i32 miningLevel,
                                       const one<MiningStageMaster>& stage) const = 0;
  virtual i64 CalculateQuantityPerMinute(const MiningRewardMaster& reward, i32 miningLevel,
                                         const one<MiningStageMaster>& stage) const = 0;
  virtual MiningLevelProgress CreateLevelProgressArguments() const = 0;
  /// What waits for the player, or what so many minutes at the present level would yield.
  virtual std::vector<TotalTimeReward> CalculateTotalTimeRewards(opt<i32> skipMinutes = {},
                                                                 i32 quantityMultiplier = 1) const = 0;
};

class MiningService : public IMiningService {
 public:
  using Exposes = Interfaces<IMiningService>;
  MiningService(IMemoryDB& db, IAdjustedTime& time) : db(db), time(time) {}
  i64 CalculateQuantityPerHour(const MiningRewardMaster& reward, i32 miningLevel,
                               const one<MiningStageMaster>& stage) const override;
  i64 CalculateQuantityPerMinute(const MiningRewardMaster& reward, i32 miningLevel,
                                 const one<MiningStageMaster>& stage) const override;
  MiningLevelProgress CreateLevelProgressArguments() const override;
  std::vector<TotalTimeReward> CalculateTotalTimeRewards(opt<i32> skipMinutes, i32 quantityMultiplier) const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
};
