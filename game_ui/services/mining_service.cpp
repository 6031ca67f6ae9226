#include "game_ui/services/mining_service.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <iterator>

#include "api/connection/adjusted_time.h"
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/player.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"
#include "game_ui/services/perk_service.h"

// Whatever is a fraction is single precision here, and cut off where it becomes whole: the server pays the same.

namespace {

/// Time at one level of the mine.
struct Stretch {
  i32 Level{};
  i64 Minutes{};
};
/// Time at one level and one stage. The longer the player is away, the less a stage yields.
struct Shift {
  f32 Rate{};
  i32 Level{};
  i64 Minutes{};
};

std::vector<Stretch> StretchesUntil(const IMemoryDB& db, Instant now) {
  std::vector<one<MiningMinute>> starts(db.MiningMinutes.begin(), db.MiningMinutes.end());
  std::ranges::stable_sort(starts, {}, [](auto& start) { return start->StartedAt; });
  std::vector<Stretch> stretches;
  for (std::size_t i = 0; i < starts.size(); ++i) {
    auto end = i + 1 < starts.size() ? starts[i + 1]->StartedAt : now;
    auto minutes = std::chrono::floor<std::chrono::minutes>(end - starts[i]->StartedAt).count();
    stretches.push_back({starts[i]->Level, std::max<i64>(minutes, 0)});
  }
  return stretches;
}

/// Time beyond the last stage yields nothing.
std::vector<Shift> ShiftsOf(const RowsOf<MiningStageMaster>& stages, std::vector<Stretch> stretches) {
  std::vector<Shift> shifts;
  for (auto& stage : stages) {
    i64 room = stage->StageMinutes;
    for (auto& stretch : stretches) {
      auto taken = std::min(room, stretch.Minutes);
      if (taken <= 0) continue;
      shifts.push_back({stage->ProductiveMultiplier, stretch.Level, taken});
      stretch.Minutes -= taken;
      room -= taken;
    }
  }
  return shifts;
}

f32 BatchOf(const MiningRewardMaster& reward, i32 level) {
  return reward.AdditionalPerLevel * f32(level - 1) + f32(reward.ThingQuantity);
}

i64 YieldOf(const MiningRewardMaster& reward, const Shift& shift) {
  if (reward.RequiredMinutes <= 0) return 0;
  auto batches = std::floor(f32(shift.Minutes) / f32(reward.RequiredMinutes));
  auto batch = std::floor(shift.Rate * BatchOf(reward, shift.Level));
  return static_cast<i64>(std::floor(double(batches) * batch));
}

/// Perks and bonuses raise money and items, and nothing else.
bool IsRaised(const MiningRewardMaster& reward) {
  return reward.ThingType == ThingTypes::Item || reward.ThingType == ThingTypes::Money;
}

f32 PerkPercentOf(const MiningRewardMaster& reward, const Perks& perks) {
  if (!IsRaised(reward)) return 0;
  if (reward.ThingType == ThingTypes::Money) return TotalOf(perks, AdditionalPerkTypes::MiningMoneyAcquisitionRate);
  return TotalOf(perks, AdditionalPerkTypes::MiningItemAcquisitionRate, reward.ThingId);
}

f32 BonusPercentOf(const IMemoryDB& db, const MiningRewardMaster& reward) {
  f32 percent = 0;
  for (auto bonus : db.MiningBonuses) {
    auto master = bonus->MiningBonusMasterId;
    bool isForReward = reward.ThingType == ThingTypes::Money
                           ? master->Type == MiningBonusTypes::Money
                           : master->Type == MiningBonusTypes::Item && *master->ItemMasterId == reward.ThingId;
    if (isForReward) percent += bonus->BonusValue;
  }
  return percent;
}

Perks PerksOfRank(const IMemoryDB& db) { return PerksOfVipRank(db, db.Users.First()->VipRank); }

/// What a screen shows beside each reward; only the player's rank counts for it.
i64 RateOf(const IMemoryDB& db, const MiningRewardMaster& reward, i32 level, const one<MiningStageMaster>& stage,
           i32 minutes) {
  if (reward.RequiredMinutes <= 0) return 0;
  auto batch = std::trunc(BatchOf(reward, level) * stage->ProductiveMultiplier);
  auto factor = PerkPercentOf(reward, PerksOfRank(db)) / 100 + 1;
  return static_cast<i64>(factor * batch * f32(minutes) / f32(reward.RequiredMinutes));
}

}  // namespace

i64 MiningService::CalculateQuantityPerHour(const MiningRewardMaster& reward, i32 miningLevel,
                                            const one<MiningStageMaster>& stage) const {
  return RateOf(db, reward, miningLevel, stage, 60);
}

i64 MiningService::CalculateQuantityPerMinute(const MiningRewardMaster& reward, i32 miningLevel,
                                              const one<MiningStageMaster>& stage) const {
  return RateOf(db, reward, miningLevel, stage, 1);
}

MiningLevelProgress MiningService::CreateLevelProgressArguments() const {
  auto mining = db.Minings.First();
  auto levelOf = [&](i32 number) {
    return db.MiningLevelsMaster.First([&](auto& row) { return row.Level == number; });
  };
  if (!levelOf(mining->CurrentLevel + 1)) return {.Level = mining->CurrentLevel};
  auto level = levelOf(mining->CurrentLevel);
  auto rewards = db.RewardsMaster.GetByRewardPackageMasterId[level->NextLevelRewardPackageMasterId];
  return {.Level = mining->CurrentLevel,
          .Point = mining->Point,
          .NextLevelPoint = level->NextLevelPoint,
          .NextLevelReward = rewards.First()};
}

std::vector<TotalTimeReward> MiningService::CalculateTotalTimeRewards(opt<i32> skipMinutes,
                                                                      i32 quantityMultiplier) const {
  auto mine = db.MiningsMaster.First()->Id;
  auto stretches = skipMinutes ? std::vector{Stretch{db.Minings.First()->CurrentLevel, *skipMinutes}}
                               : StretchesUntil(db, time.Now());
  auto shifts = ShiftsOf(db.MiningStagesMaster.GetByActivityMasterId[mine], std::move(stretches));
  std::vector<TotalTimeReward> totals;
  if (shifts.empty()) return totals;

  auto perks = PerksOfRank(db);
  std::ranges::copy(PerksOfSubscriptions(db), std::back_inserter(perks));
  for (auto& reward : db.MiningRewardsMaster.GetByActivityMasterId[mine]) {
    auto percent = PerkPercentOf(*reward, perks) + BonusPercentOf(db, *reward);
    TotalTimeReward total{.ThingType = reward->ThingType, .ThingId = reward->ThingId};
    for (auto& shift : shifts) {
      auto quantity = YieldOf(*reward, shift);
      if (IsRaised(*reward)) {
        quantity *= quantityMultiplier;
        quantity += static_cast<i64>(percent / 100 * f32(quantity));
      }
      total.Quantity += quantity;
    }
    auto same = std::ranges::find_if(
        totals, [&](auto& other) { return other.ThingType == total.ThingType && other.ThingId == total.ThingId; });
    if (same == totals.end()) {
      totals.push_back(total);
    } else {
      same->Quantity += total.Quantity;
    }
  }
  return totals;
}
