#include "game_ui/services/mission_service.h"

#include <algorithm>

#include "api/records/mission.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/services/period.h"

const std::vector<MissionCategories> CommonMissions = {MissionCategories::Daily, MissionCategories::DailyMissionPoint,
                                                       MissionCategories::Weekly, MissionCategories::WeeklyMissionPoint,
                                                       MissionCategories::Goal};

namespace {

/// What the player has done of a mission; an empty record where that is nothing.
one<Mission> ProgressOf(const IMemoryDB& db, ref<MissionMaster> mission) { return db.Missions.Naming(mission).First(); }

/// The missions of a day and of a week give points. Once these have brought all they can, the missions no longer
/// matter.
bool HasReachedPointGoal(const IMemoryDB& db, MissionCategories category) {
  auto isDaily = category == MissionCategories::Daily;
  if (!isDaily && category != MissionCategories::Weekly) return false;
  auto goals = isDaily ? MissionCategories::DailyMissionPoint : MissionCategories::WeeklyMissionPoint;
  auto points = isDaily ? MissionPointTypes::DailyMission : MissionPointTypes::WeeklyMission;
  auto goal = db.MissionsMaster.First([&](auto& mission) { return mission.Category == goals; });
  auto point = db.MissionPointsMaster.First([&](auto& row) { return row.Type == points; });
  if (!goal || !point) return false;

  i64 highest = 0;
  for (auto& stage : db.MissionStagesMaster.GetByMissionMasterId[goal->Id]) {
    highest = std::max(highest, stage->StageGoalValue);
  }
  return highest > 0 && db.MissionPoints.Naming(point).First()->Quantity >= highest;
}

bool HasWaitingReward(const Mission& mission) {
  auto goal = mission.CurrentStageId->StageGoalValue;
  return !mission.IsRewardReceived && goal > 0 && goal <= mission.CurrentCount;
}

}  // namespace

std::string MissionService::GetDescriptionText(const MissionStageMaster& stage) const {
  if (!stage.Description.empty()) return stage.Description;
  std::string description = stage.MissionMasterId->Description;
  ReplaceAll(description, "[:param]", ToUiString(stage.StageGoalValue, true));
  return description;
}

std::optional<GuideMissionArgs> MissionService::CreateGuideMissionArgs() const {
  one<MissionGuideMaster> next;
  for (auto guide : db.MissionGuidesMaster) {
    auto stage = guide->MissionStageMasterId.Find();
    if (!stage || !stage->MissionMasterId.Find()) continue;
    auto progress = ProgressOf(db, stage->MissionMasterId);
    bool isCleared = progress && progress->ClearedStageOrder >= stage->MissionStageOrder;
    if (!isCleared && (!next || guide->Order < next->Order)) next = guide;
  }
  if (!next) return {};
  auto stage = next->MissionStageMasterId.Find();
  auto mission = stage->MissionMasterId;
  return GuideMissionArgs{GetDescriptionText(*stage), mission->JumpType, mission->TargetId};
}

std::vector<one<GradualMissionGroup>> MissionService::GetProcessingGradualMissionGroups() const {
  auto now = time.Now();
  auto hasWork = [&](const one<MissionMaster>& mission) {
    auto last = db.MissionStagesMaster.GetByMissionMasterId[mission->Id].Last();
    auto progress = ProgressOf(db, mission->Id);
    return !progress || progress->RewardReceivedStageOrder < last->MissionStageOrder;
  };
  // Those of its days, and the one whose points they bring.
  auto hasDayWithWork = [&](const one<GradualMissionMaster>& day) {
    return std::ranges::any_of(db.MissionsMaster.Naming(day), hasWork);
  };
  std::vector<one<GradualMissionGroup>> groups;
  for (auto group : db.GradualMissionGroups) {
    if (!IsOpen(*group, now, Bounds::Start)) continue;
    auto master = group->GradualMissionGroupMasterId;
    if (std::ranges::any_of(db.MissionsMaster.Naming(master), hasWork) ||
        std::ranges::any_of(db.GradualMissionsMaster.Naming(master), hasDayWithWork)) {
      groups.push_back(group);
    }
  }
  return groups;
}

bool MissionService::ExistsUnreceivedMission(const std::vector<MissionCategories>& categories) const {
  auto now = time.Now();
  auto open = categories;
  std::erase_if(open, [&](auto category) { return HasReachedPointGoal(db, category); });
  return std::ranges::any_of(db.Missions, [&](const one<Mission>& mission) {
    auto master = mission->MissionMasterId.Find();
    return HasWaitingReward(*mission) && std::ranges::count(open, master->Category) > 0 &&
           IsOpen(*master, now, Bounds::Start);
  });
}
