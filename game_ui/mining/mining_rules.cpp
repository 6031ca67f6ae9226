#include "game_ui/mining/mining_rules.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <limits>

#include <fmt/format.h>

#include "api/records/mining.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/perk_service.h"

MiningWork MiningWorkOf(const IMemoryDB& db, Instant now) {
  MiningWork work{.StartedAt = db.MiningMinutes.First()->StartedAt};
  double past = std::chrono::duration<double, std::ratio<60>>(now - work.StartedAt).count();
  i64 mine = db.Minings.First()->MiningMasterId;

  i32 begin = 0;
  for (auto& stage : db.MiningStagesMaster.GetByActivityMasterId[mine]) {
    if (stage->StageMinutes > past) {
      work.Stage = stage;
      break;
    }
    begin = stage->StageMinutes;
  }
  auto tank = [&](i32 order) {
    if (!work.Stage || work.Stage->StageOrder > order) return 100;
    if (work.Stage->StageOrder < order) return 0;
    return static_cast<i32>(100 * std::max(0.0, past - begin) / (work.Stage->StageMinutes - begin));
  };
  work.MainTankPercent = tank(1);
  work.SubTankPercent = tank(2);

  auto least = std::numeric_limits<i32>::max();
  for (auto& reward : db.MiningRewardsMaster.GetByActivityMasterId[mine])
    least = std::min(least, reward->RequiredMinutes);
  work.CanReceive = past >= least;
  return work;
}

std::string MiningTimeText(Instant::Duration elapsed) {
  using namespace std::chrono;
  auto shown = std::clamp(floor<seconds>(elapsed), 0s, seconds(hours(720)));
  return fmt::format("{:02}:{:02}:{:02}", floor<hours>(shown).count(), floor<minutes>(shown).count() % 60,
                     shown.count() % 60);
}

MiningDay MiningDayOf(const IMemoryDB& db, const IPerkService& perks) {
  constexpr auto Skips = AdditionalPerkTypes::SkipCount;
  MiningDay day{.Used = db.Minings.First()->TodaySkipCount};
  day.Limit = GameConst::ActivityDefaultMaxSkipCount +
              static_cast<i32>(perks.AcquirePerkValueByVipRank(Skips, db.Users.First()->VipRank)) +
              static_cast<i32>(perks.AcquirePerkValueBySubscription(Skips));
  day.Next = db.MiningSkipsMaster.First([&](auto& skip) { return skip.SkipCount == day.Used + 1; });
  return day;
}

std::string PercentOf(float value) { return fmt::format("{}", std::nearbyint(double(value) * 10) / 10); }
