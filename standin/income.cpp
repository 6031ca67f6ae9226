#include "standin/income.h"

#include <cmath>
#include <set>

#include "api/records/all.h"
#include "base/random.h"
#include "standin/periods.h"
#include "standin/perks.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr i32 LeastRequests = 6;
constexpr i32 VolunteersADay = 5;

struct Stretch {
  i32 level;
  i64 minutes;
};

/// Each level that was reached meanwhile counts from then on.
std::vector<Stretch> SinceLastTime(Call& call) {
  auto starts = call.player.All<MiningMinute>();
  std::ranges::stable_sort(starts, {}, [](auto& start) { return start->StartedAt; });
  std::vector<Stretch> stretches;
  for (std::size_t i = 0; i < starts.size(); ++i) {
    auto end = i + 1 < starts.size() ? starts[i + 1]->StartedAt : call.now;
    stretches.push_back(
        {starts[i]->Level, std::max<i64>(0, (end.UnixSeconds() - starts[i]->StartedAt.UnixSeconds()) / 60)});
  }
  return stretches;
}

/// Percent, from ranks, subscriptions and the maze.
f32 Bonus(Call& call, ThingTypes type, i64 thing) {
  using enum AdditionalPerkTypes;
  bool isMoney = type == ThingTypes::Money;
  auto perks = isMoney ? PerksOf(call, MiningMoneyAcquisitionRate) : PerksOf(call, MiningItemAcquisitionRate, thing);
  auto bonus = perks.Sum();
  for (auto& own : call.player.All<MiningBonus>()) {
    auto master = call.world.Find<MiningBonusMaster>(own->MiningBonusMasterId);
    bool fits =
        isMoney ? master->Type == MiningBonusTypes::Money : master->ItemMasterId && *master->ItemMasterId == thing;
    if (fits) bonus += own->BonusValue;
  }
  return bonus;
}

/// The longer the player is away, the slower it grows: the stages take the time one after the other. A batch may have
/// begun in the minutes before.
Things Pay(Call& call, std::vector<Stretch> stretches, i64 minutesBefore, i32 times = 1, opt<i64> only = {}) {
  auto& world = call.world;
  std::map<std::pair<ThingTypes, i64>, i64> sums;
  for (auto& stage : world.All<MiningStageMaster>()) {
    i64 room = stage->StageMinutes;
    for (auto& stretch : stretches) {
      auto minutes = std::min(room, stretch.minutes);
      if (minutes == 0) continue;
      room -= minutes, stretch.minutes -= minutes;
      for (auto& reward : world.All<MiningRewardMaster>()) {
        if (only && reward->Id != *only) continue;
        auto portion = stage->ProductiveMultiplier * (reward->AdditionalPerLevel * static_cast<f32>(stretch.level - 1) +
                                                      static_cast<f32>(reward->ThingQuantity));
        auto batches = (minutesBefore % reward->RequiredMinutes + minutes) / reward->RequiredMinutes;
        auto quantity = batches * static_cast<i64>(std::floor(portion));
        auto more = Bonus(call, reward->ThingType, reward->ThingId) / 100 * static_cast<f32>(quantity);
        sums[{reward->ThingType, reward->ThingId}] += quantity + static_cast<i64>(more);
      }
      minutesBefore += minutes;
    }
  }
  Things received;
  for (auto& [thing, quantity] : sums) {
    if (quantity > 0) Give(call, received, thing.first, thing.second, quantity * times);
  }
  return received;
}

}  // namespace

Things GiveIncome(Call& call) {
  auto stretches = SinceLastTime(call);
  auto received = Pay(call, stretches, call.player.Remembered().MinedMinutes);
  if (received.empty()) return received;  // the minutes go on counting
  for (auto& stretch : stretches) call.player.Remember().MinedMinutes += stretch.minutes;
  for (auto& start : call.player.All<MiningMinute>()) call.player.Remove(start);
  call.player.Add(MiningMinute{.Level = call.player.Only<Mining>()->CurrentLevel, .StartedAt = call.now});
  return received;
}

Things GiveIncome(Call& call, std::chrono::minutes time, i32 times, opt<i64> miningRewardMasterId) {
  return Pay(call, {{call.player.Only<Mining>()->CurrentLevel, time.count()}}, 0, times, miningRewardMasterId);
}

i32 VolunteersLeftToday(Call& call) {
  auto& player = call.player;
  auto left = VolunteersADay;
  for (auto& slot : call.world.All<VolunteerAdditionalSlotMaster>()) {
    if (slot->VipRank <= player.Only<User>()->VipRank) left += slot->AdditionalSlot;
  }
  for (auto& work : player.All<Volunteer>()) {
    bool isOver = work->CompletedCount > 0;
    if (isOver ? *work->StartedAt > DayOf(call.now) : static_cast<bool>(work->StartedAt)) --left;
  }
  return left;
}

namespace {

/// Help that has just been listed is asked for last.
void ListRequests(Call& call, i32 count, const std::set<i64>& listed) {
  auto fresh = call.world.Where<VolunteerMaster>([&](auto& request) { return !listed.contains(request.Id); });
  auto others = call.world.Where<VolunteerMaster>([&](auto& request) { return listed.contains(request.Id); });
  for (i32 i = 0; i < count; ++i) {
    auto& requests = fresh.empty() ? others : fresh;
    if (requests.empty()) break;
    auto chosen = requests.begin() + static_cast<std::ptrdiff_t>(Random::Index(requests.size()));
    call.player.Add(Volunteer{.VolunteerMasterId = (*chosen)->Id});
    requests.erase(chosen);
  }
}

}  // namespace

void AskForVolunteers(Call& call) {
  std::set<i64> listed;
  for (auto& work : call.player.All<Volunteer>()) {
    listed.insert(work->VolunteerMasterId);
    bool isOfToday = work->StartedAt && *work->StartedAt > DayOf(call.now);  // which is still counted
    if (work->CompletedCount > 0 ? !isOfToday : !work->StartedAt) call.player.Remove(work);
  }
  ListRequests(call, std::max(LeastRequests, VolunteersLeftToday(call)), listed);
}

void AskForMoreVolunteers(Call& call) {
  std::set<i64> listed;
  i32 waiting = 0;
  for (auto& work : call.player.All<Volunteer>()) {
    listed.insert(work->VolunteerMasterId);
    waiting += !work->StartedAt;
  }
  ListRequests(call, VolunteersLeftToday(call) - waiting, listed);
}

void AskForVolunteersOfTheDay(Call& call) {
  auto& yesterday = call.player.Remember().VolunteersOfYesterday;
  yesterday.clear();
  for (auto& work : call.player.All<Volunteer>()) {
    if (!work->StartedAt) yesterday[work->Id] = work->VolunteerMasterId;
  }
  AskForVolunteers(call);
}

one<Volunteer> FindVolunteering(Call& call, i64 id) {
  auto& yesterday = call.player.Remembered().VolunteersOfYesterday;
  auto last = yesterday.find(id);
  if (auto work = call.player.Find<Volunteer>(id); work || last == yesterday.end()) return work;
  return Volunteer{.Id = id, .VolunteerMasterId = last->second};
}

Things EndVolunteering(Call& call, const one<Volunteer>& work) {
  auto master = call.world.Find<VolunteerMaster>(work->VolunteerMasterId);
  bool isDone = work->StartedAt && *work->StartedAt + std::chrono::minutes(master->MiningMinutes) <= call.now;
  if (!isDone || work->CompletedCount > 0) return {};
  call.player.Edit(work, [](Volunteer& v) {
    v.CompletedCount = 1;
    v.UCharacterId1 = v.UCharacterId2 = v.UCharacterId3 = std::nullopt;  // they are free again
  });
  Count(call, MissionConditionTypes::VolunteerCount);
  return GivePackage(call, master->RewardPackageMasterId);
}

}  // namespace standin
