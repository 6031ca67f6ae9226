#include "game_ui/circle_battle/circle_battle_rules.h"

#include "api/connection/game_zone.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/icon_args_from_thing.h"

std::string PeriodText(opt<Instant> end) {
  if (!end) return "まで";
  auto date = GameDate::From(*end);
  return fmt::format("{:04}年{:02}月{:02}日 {:02}:{:02}まで", date.Year, date.Month, date.Day, date.Hour, date.Minute);
}

std::string CountdownText(Instant now, opt<Instant> until) {
  auto span = until ? std::chrono::duration_cast<std::chrono::seconds>(*until - now).count() : 0;
  auto seconds = std::max<i64>(0, span);
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

one<CircleBattleBossMaster> BossOf(const IMemoryDB& db, const LocationNodeMaster& node) {
  if (!node.QuestMasterId) return {};
  return db.CircleBattleBossesMaster.First([&](auto& boss) { return boss.QuestMasterId == *node.QuestMasterId; });
}

std::string BossName(const IMemoryDB& db, const one<LocationMaster>& location) {
  auto name = std::string(BossOf(db, *db.LocationNodesMaster.GetByLocationMasterId[location->Id].First())->Name);
  return !name.empty() && name.find_first_not_of("0123456789") == name.npos ? "ボス" : name;
}

namespace {

i32 ClearedSequence(const IMemoryDB& db, const one<LocationMaster>& location) {
  return db.Locations.Naming(location).First()->ClearedSequence;
}

}  // namespace

one<LocationNodeMaster> CurrentNode(const IMemoryDB& db, const one<LocationMaster>& location) {
  auto nodes = db.LocationNodesMaster.GetByLocationMasterId[location->Id];
  auto cleared = ClearedSequence(db, location);
  auto next = nodes.First([cleared](auto& node) { return node.Sequence > cleared; });
  return next ? next : nodes.Last();
}

one<LocationNodeMaster> MockNode(const IMemoryDB& db, const CircleBattleSeason& season) {
  one<LocationMaster> practice;
  for (auto& location : db.LocationsMaster.Naming(season.Event)) {
    bool isLater = !practice || location->Order >= practice->Order;
    if (location->Type == LocationTypes::CircleBattleMockBattle && isLater) practice = location;
  }
  if (!practice) return {};
  auto nodes = db.LocationNodesMaster.GetByLocationMasterId[practice->Id];
  auto cleared = ClearedSequence(db, season.SecondHalf);
  auto next = nodes.First([cleared](auto& node) { return node.Sequence > cleared; });
  return next && next->QuestMasterId ? next : nodes.First([cleared](auto& node) { return node.Sequence == cleared; });
}

i32 TriesLeft(const IMemoryDB& db, const one<LocationMaster>& location) {
  auto tries = location->DailyTryCount ? *location->DailyTryCount : 0;
  return std::max(0, tries - db.Locations.Naming(location).First()->DailyTryCount);
}

std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const IIconArgsFromThing& icons, const QuestMaster& quest) {
  std::vector<IconArgs> rewards;
  for (auto& package : {quest.FirstClearRewardPackageMasterId, quest.RepeatableMRewardPackageId}) {
    auto more = RewardIcons(db, icons, package ? opt<i64>(*package) : opt<i64>());
    rewards.insert(rewards.end(), more.begin(), more.end());
  }
  return rewards;
}
