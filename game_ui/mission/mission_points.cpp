#include "game_ui/mission/mission_points.h"

#include <algorithm>

#include "api/records/circle.h"
#include "api/records/item.h"
#include "api/records/mission.h"
#include "api/store/memory_db.h"
#include "base/loop.h"
#include "engine/sound.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/reward/reward.h"

namespace {

constexpr i64 LeastContribution = 200;

list<one<RewardMaster>> RewardsOf(const IMemoryDB& db, i64 package) {
  list<one<RewardMaster>> rewards;
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[package]) rewards.push_back(reward);
  return rewards;
}

void FillRatio(PointMissionViewModel& points) {
  std::vector<i64> thresholds;
  for (auto& chest : points.Chests) thresholds.push_back(chest.Point);
  points.Ratio = CalculateGaugeRatio(points.Point, thresholds);
  points.PreviousRatio = CalculateGaugeRatio(points.PreviousPoint, thresholds);
}

}  // namespace

double CalculateGaugeRatio(i64 point, std::span<const i64> thresholds) {
  i64 before = 0;
  for (std::size_t i = 0; i < thresholds.size(); before = thresholds[i++]) {
    if (thresholds[i] < point) continue;
    auto span = thresholds[i] - before;
    auto part = span > 0 ? std::clamp(static_cast<double>(point - before) / static_cast<double>(span), 0.0, 1.0) : 1;
    return (static_cast<double>(i) + part) / static_cast<double>(thresholds.size());
  }
  return 1;
}

MissionCategories PointCategoryOf(MissionCategories category) {
  using enum MissionCategories;
  switch (category) {
    case Daily: return DailyMissionPoint;
    case Weekly: return WeeklyMissionPoint;
    case CircleDaily:
    case CircleWeekly: return CircleWeekly;  // one gauge for both
    default: return Unknown;
  }
}

MissionPointTypes PointTypeOf(MissionCategories pointCategory) {
  return pointCategory == MissionCategories::DailyMissionPoint    ? MissionPointTypes::DailyMission
         : pointCategory == MissionCategories::WeeklyMissionPoint ? MissionPointTypes::WeeklyMission
                                                                  : MissionPointTypes::Unknown;
}

PointMissionViewModel PointsOf(const IMemoryDB& db, MissionCategories pointCategory) {
  PointMissionViewModel points{.PointCategory = pointCategory};
  auto mission = db.MissionsMaster.First([&](auto& row) { return row.Category == pointCategory; });
  auto kind = db.MissionPointsMaster.First([&](auto& row) { return row.Type == PointTypeOf(pointCategory); });
  if (!mission || !kind) return points;
  auto progress = db.Missions.Naming(mission).First();
  for (auto& stage : db.MissionStagesMaster.GetByMissionMasterId[mission->Id]) {
    points.Chests.push_back({.Point = stage->StageGoalValue,
                             .IsOpen = progress && progress->RewardReceivedStageOrder >= stage->MissionStageOrder,
                             .RewardMasters = RewardsOf(db, stage->RewardPackageMasterId)});
  }
  if (!points.Chests.empty()) points.Chests.back().IsGorgeous = true;
  points.Point = points.PreviousPoint = db.MissionPoints.Naming(kind).First()->Quantity;
  points.NeedsReceivePointRewards = progress && progress->RewardReceivedStageOrder < progress->ClearedStageOrder;
  FillRatio(points);
  return points;
}

PointMissionViewModel CirclePoints(const IMemoryDB& db, i64 total) {
  auto member = db.CircleMembers.First();
  PointMissionViewModel points{.PointCategory = MissionCategories::CircleWeekly,
                               .Point = total,
                               .PreviousPoint = total,
                               .NeedsReceivePointRewards = member->ContributionPoint >= LeastContribution &&
                                                           member->ReceiveTimingRewardPoint < total,
                               .DisablePlayTreasureAnimation = member->ContributionPoint < LeastContribution,
                               .ContributionPoint = member->ContributionPoint};
  for (const auto& row : db.CircleMissionPointRewardsMaster) {
    points.Chests.push_back({.Point = row->RequiredPoint,
                             .IsOpen = member->ReceiveTimingRewardPoint >= row->RequiredPoint,
                             .RewardMasters = RewardsOf(db, row->RewardPackageMasterId)});
  }
  if (!points.Chests.empty()) points.Chests.back().IsGorgeous = true;
  FillRatio(points);
  return points;
}

PointMissionViewModel After(const PointMissionViewModel& before, PointMissionViewModel now) {
  if (before.PointCategory != now.PointCategory) return now;
  now.PreviousPoint = before.Point;
  if (now.PointCategory == MissionCategories::CircleWeekly) {
    now.NeedsReceivePointRewards = !now.DisablePlayTreasureAnimation && now.PreviousPoint < now.Point;
  }
  FillRatio(now);
  return now;
}

Task<> PointGauge::Show(PointMissionViewModel now) {
  constexpr double GainTime = 1.4, GaugeTime = 0.5;
  now = After(*View, std::move(now));
  struct Celebrated {
    Property<PointMissionViewModel>& view;
    ~Celebrated() {
      if (view->Gain) view.Update([](auto& points) { points.Gain = 0; });
    }
  } onEveryPath{View};
  bool hasGained = now.Point > now.PreviousPoint;
  if (hasGained) {
    View.Update([&](auto& points) { points.Gain = now.Point - now.PreviousPoint; });
    Sound::Cues()(AudioSoundEffectTypes::Missiion);
    co_await Delay(GainTime);
    now.Gain = now.Point - now.PreviousPoint;
  }
  View = std::move(now);
  if (!hasGained) co_return;
  Sound::Cues()(AudioSoundEffectTypes::QuestLine);
  co_await Delay(GaugeTime);
}

Task<> PointGauge::Open(std::size_t chest) {
  if (chest >= View->Chests.size() || View->Chests[chest].RewardMasters.empty()) co_return;
  co_await OpenRewardModalWindow(
      navigator, {.Title = "ポイント報酬", .Message = "", .RewardMasters = View->Chests[chest].RewardMasters});
}
