/*
 * Builds the rows of a mission category from master tables and the player's progress, along with
 * the texts around them. Of collects what IsListed lets through, makes cells of it with CellOf,
 * and derives the receive and completion flags from those cells and the category's points. ResetOf
 * and EndOf supply the expiry; EmptyText also asks ResetOf and words the wait with RemainingText.
 * Nothing is kept between calls, so a result is only as fresh as the database and clock at that
 * moment.
 */
#include "game_ui/mission/mission_list.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/mission.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/mission/mission_points.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/period.h"
#include "game_ui/services/unlock_function_service.h"

using enum MissionCategories;

namespace {

bool IsOfTheDay(MissionCategories category) {
  return category == Daily || category == EventDaily || category == CircleDaily;
}
bool IsOfTheWeek(MissionCategories category) { return category == Weekly || category == CircleWeekly; }

bool IsOf(const MissionMaster& mission, i64 eventGroupMasterId) {
  return mission.EventGroupMasterId && *mission.EventGroupMasterId == eventGroupMasterId;
}

}  // namespace

// The order of the checks decides: a received reward wins over a reached goal, and that over a
// jump. With a goal of 3, a count of 3 gives Receive; a count of 2 gives Challenge, or None if
// there is nowhere to go.
MissionButtonTypes GenerateButtonType(bool isRewardReceived, i64 count, i64 goal, opt<JumpTypes> jump) {
  using enum MissionButtonTypes;
  if (isRewardReceived) return Received;
  // Without the guard, a goal of 0 would count as reached at once.
  if (goal > 0 && count >= goal) return Receive;
  return jump && *jump != JumpTypes::Unknown ? Challenge : None;
}

MissionList MissionLists::Of(MissionCategories category, opt<i64> eventGroupMasterId) const {
  std::vector<one<MissionMaster>> masters;
  for (const auto& mission : db.MissionsMaster) {
    if (mission->Category != category || !IsListed(*mission)) continue;
    // Without an event id, missions of the category pass whatever event they belong to.
    if (!eventGroupMasterId || IsOf(*mission, *eventGroupMasterId)) masters.push_back(mission);
  }
  std::ranges::stable_sort(masters, {}, [](auto& mission) { return mission->Order; });

  MissionList result;
  opt<Instant> running, waiting;  // what can only be received has its own time
  for (auto& mission : masters) {
    auto& last = IsOpen(*mission, time.Now(), Bounds::Start) ? running : waiting;
    if (auto end = EndOf(*mission); end && *end > *last) last = end;
    auto progress = db.Missions.Naming(mission).First();
    // Received missions drop out here, which is why an empty list can mean completion below.
    if (!progress->IsRewardReceived) result.Missions.push_back(CellOf(mission, *progress));
  }
  // The end of what still runs goes before the end of what only waits to be received.
  result.ExpiredTime = running ? running : waiting;
  auto canReceive = [](auto& cell) { return cell.ButtonType == MissionButtonTypes::Receive; };
  // Stable, so that both halves keep the sorting by Order.
  std::ranges::stable_partition(result.Missions, canReceive);
  result.CanReceive = std::ranges::any_of(result.Missions, canReceive);
  bool hasAllPoints = HasAllPointsOf(category);
  result.CanReceiveInBulk = result.CanReceive && !hasAllPoints;
  // Circle categories have a point category but no point type, so like those without points they
  // are completed by an empty list.
  bool countsPoints = PointTypeOf(PointCategoryOf(category)) != MissionPointTypes::Unknown;
  result.IsCompleted = countsPoints ? hasAllPoints : result.Missions.empty();
  return result;
}

// Goes by category and event alone, not by dates or progress, so a category whose missions are all
// over stays in. The given order is kept.
std::vector<MissionCategories> MissionLists::WithMissions(std::vector<MissionCategories> categories,
                                                          i64 eventGroupMasterId) const {
  std::erase_if(categories, [&](auto category) {
    return !db.MissionsMaster.First(
        [&](auto& mission) { return mission.Category == category && IsOf(mission, eventGroupMasterId); });
  });
  return categories;
}

/// What was done in time can be received for a while longer.
bool MissionLists::IsListed(const MissionMaster& mission) const {
  auto now = time.Now();
  if (IsOpen(mission, now, Bounds::Start)) return true;
  if (!mission.ReceiveEndDate || *mission.ReceiveEndDate < now) return false;
  auto progress = db.Missions.Naming(ref<MissionMaster>(mission.Id)).First();
  // Something must be cleared and not yet received: cleared 3 and received 2 stays listed, 3 and 3
  // does not.
  return progress && progress->RewardReceivedStageOrder < progress->ClearedStageOrder;
}

opt<Instant> MissionLists::ResetOf(MissionCategories category) const {
  if (IsOfTheDay(category)) return time.NextDailyResetTime();
  return IsOfTheWeek(category) ? opt<Instant>(time.NextWeeklyResetTime()) : std::nullopt;
}

/// Until when it counts what the player does, and after that, until when they can receive what it brings.
opt<Instant> MissionLists::EndOf(const MissionMaster& mission) const {
  auto end = mission.EndDate;
  if (!end && mission.EventGroupMasterId) end = mission.EventGroupMasterId->EndDate;
  if (end && *end <= time.Now()) end = mission.ReceiveEndDate;
  auto reset = ResetOf(mission.Category);
  // The earlier one wins: a daily mission whose event runs five more days still ends at the next
  // daily reset.
  return reset && (!end || *reset < *end) ? reset : end;
}

MissionListCell MissionLists::CellOf(const one<MissionMaster>& mission, const Mission& progress) const {
  auto stage = progress.CurrentStageId.Find();
  // Without a current stage, the goal and rewards come from the first stage found for the mission.
  if (!stage) stage = db.MissionStagesMaster.GetByMissionMasterId[mission->Id].First();
  auto jump = mission->JumpType;
  auto access = functions.CanAccess(jump ? *jump : JumpTypes::Unknown, mission->TargetId);
  MissionListCell cell{
      .Id = mission->Id,
      .Description = missions.GetDescriptionText(*stage),
      .CurrentCount = progress.CurrentCount,
      .StageGoalValue = stage->StageGoalValue,
      .JumpType = jump,
      .JumpTargetId = mission->TargetId,
      .ButtonType = GenerateButtonType(progress.IsRewardReceived, progress.CurrentCount, stage->StageGoalValue, jump),
      .LockText = access.CanAccess ? "" : access.UnlockMessage};

  auto points = PointTypeOf(PointCategoryOf(mission->Category));
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[stage->RewardPackageMasterId]) {
    // Where the category has a point type, the row shows only the sum of those points; elsewhere
    // each reward becomes an icon.
    if (points == MissionPointTypes::Unknown) {
      cell.RewardIcons.push_back({.MainArgs = icons.From(*reward).Args.MainArgs});
    } else if (reward->ThingType == ThingTypes::MissionPoint) {
      auto kind = db.MissionPointsMaster[reward->ThingId];
      if (kind && kind->Type == points) cell.RewardPoint += reward->ThingQuantity;
    }
  }
  auto group = mission->EventGroupMasterId;
  // While the service reports the event's receiving period, only Receive buttons stay enabled.
  cell.DisableButon =
      group && cell.ButtonType != MissionButtonTypes::Receive && events.IsRewardReceivablePeriod(*group);
  return cell;
}

// False without a point type or chests. Otherwise the highest chest counts, wherever it stands:
// with chests at 20, 60 and 100, 99 points are too few and 100 are enough.
bool MissionLists::HasAllPointsOf(MissionCategories category) const {
  auto pointCategory = PointCategoryOf(category);
  if (PointTypeOf(pointCategory) == MissionPointTypes::Unknown) return false;
  auto points = PointsOf(db, pointCategory);
  auto highest = std::ranges::max_element(points.Chests, {}, &MissionChest::Point);
  return highest != points.Chests.end() && points.Point >= highest->Point;
}

// Minutes are rounded down: 1500 of them give 1 day and 01 hours, as 25 hours modulo 24 leave 1,
// while 1439 give 23 hours and 59 minutes.
std::string MissionLists::RemainingText(opt<Instant> end) const {
  if (!end || *end < time.Now()) return "";
  auto minutes = std::chrono::floor<std::chrono::minutes>(*end - time.Now()).count();
  if (minutes >= 24 * 60) return fmt::format("{}日{:02}時間", minutes / (24 * 60), minutes / 60 % 24);
  if (minutes < 1) return "soon...";
  return fmt::format("{}時間{:02}分", minutes / 60, minutes % 60);
}

std::string MissionLists::EmptyText(MissionCategories category, opt<i64> eventGroupMasterId) const {
  // Reads the event id unchecked, so it may run only behind the test in the condition below.
  auto isMissed = [&](const MissionMaster& mission) {
    return mission.Category == category && IsOf(mission, *eventGroupMasterId) && mission.EndDate &&
           *mission.EndDate <= time.Now() &&
           !db.Missions.Naming(ref<MissionMaster>(mission.Id)).First()->IsRewardReceived;
  };
  if (eventGroupMasterId && db.MissionsMaster.First(isMissed)) return "ミッションの期間は終わりました";
  auto reset = ResetOf(category);
  if (auto group = eventGroupMasterId ? db.EventGroupsMaster[*eventGroupMasterId] : nullptr) {
    // Zero Ticks mean that no QuestCloseDate is set, and EndDate takes its place.
    auto end = group->QuestCloseDate.Ticks ? group->QuestCloseDate : group->EndDate;
    if (*reset >= end) reset = {};  // the last day
  }
  return "すべて達成しました！" + (reset ? "\n次の更新まで " + RemainingText(reset) : "");
}
