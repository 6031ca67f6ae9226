/*
 * Turns mission points into a gauge with chests and plays its movement on the screen. PointsOf and
 * CirclePoints build a view model from the database, After ties it to the one seen before, and
 * PointGauge holds the current one in View. Show celebrates a gain before the gauge moves; HandOut
 * awaits a claim, recounts the points and then shows what was received. Both hold the touch block
 * during their delays.
 */
#include "game_ui/mission/mission_points.h"

#include <algorithm>

#include "api/records/circle.h"
#include "api/records/item.h"
#include "api/records/mission.h"
#include "api/store/memory_db.h"
#include "base/at_end.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/reward/reward.h"

namespace {

constexpr i32 LeastContribution = 200;

list<one<RewardMaster>> RewardsOf(const IMemoryDB& db, i64 package) {
  list<one<RewardMaster>> rewards;
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[package]) rewards.push_back(reward);
  return rewards;
}

void FillRatio(PointMissionViewModel& points) {
  std::vector<i64> thresholds;
  for (auto& chest : points.Chests) thresholds.push_back(chest.Point);
  points.Ratio = CalculateGaugeRatio(points.Point, thresholds);
}

}  // namespace

// Each chest takes an equal share of the gauge, and points between two chests are spread within
// that share. With thresholds 20, 40 and 100, 30 points pass the first and are halfway to the
// second: (1 + 0.5) / 3 = 0.5. Thresholds must ascend. Past the last one, or with none at all, the
// result is 1.
double CalculateGaugeRatio(i64 point, std::span<const i64> thresholds) {
  i64 before = 0;
  for (std::size_t i = 0; i < thresholds.size(); before = thresholds[i++]) {
    if (thresholds[i] < point) continue;
    auto span = thresholds[i] - before;
    // A first threshold of 0 gives a span of 0, which can't be divided by and counts as a full
    // part.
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
  auto mission = db.MissionsMaster.First([&](auto& row) { return row.Category == pointCategory; });
  auto points = PointsOf(db, mission, PointTypeOf(pointCategory));
  points.PointCategory = pointCategory;
  if (pointCategory == MissionCategories::DailyMissionPoint) points.Sign = "sun";
  if (pointCategory == MissionCategories::WeeklyMissionPoint) points.Sign = "calendar";
  if (!points.Chests.empty()) points.Chests.back().IsGorgeous = true;
  return points;
}

PointMissionViewModel PointsOf(const IMemoryDB& db, const one<MissionMaster>& mission, MissionPointTypes type) {
  PointMissionViewModel points;
  auto kind = db.MissionPointsMaster.First([&](auto& row) { return row.Type == type; });
  // Without the mission or its kind of points the model stays without chests.
  if (!mission || !kind) return points;
  auto progress = db.Missions.Naming(mission).First();
  // Chests open in the order of the stages: a received order of 2 opens stages 1 and 2 and leaves
  // 3 closed.
  for (auto& stage : db.MissionStagesMaster.GetByMissionMasterId[mission->Id]) {
    points.Chests.push_back({.Point = stage->StageGoalValue,
                             .IsOpen = progress && progress->RewardReceivedStageOrder >= stage->MissionStageOrder,
                             .RewardMasters = RewardsOf(db, stage->RewardPackageMasterId)});
  }
  // Both start out equal, so no gain is seen until After puts in an earlier value.
  points.Point = points.PreviousPoint = db.MissionPoints.Naming(kind).First()->Quantity;
  points.NeedsReceivePointRewards = progress && progress->RewardReceivedStageOrder < progress->ClearedStageOrder;
  FillRatio(points);
  return points;
}

// Chests open by the member's ReceiveTimingRewardPoint, not by the total: at 500, those for 300
// and 500 are open and one for 700 is closed. An own contribution of 150 leaves 50 missing; from
// 200 on, nothing is.
PointMissionViewModel CirclePoints(const IMemoryDB& db, i64 total) {
  auto member = db.CircleMembers.First();
  PointMissionViewModel points{.PointCategory = MissionCategories::CircleWeekly,
                               .Point = total,
                               .PreviousPoint = total,
                               .NeedsReceivePointRewards = member->ContributionPoint >= LeastContribution &&
                                                           member->ReceiveTimingRewardPoint < total,
                               .ContributionPoint = ToUiString(member->ContributionPoint),
                               .MissingContribution = std::max(0, LeastContribution - member->ContributionPoint),
                               .Sign = "crown"};
  for (const auto& row : db.CircleMissionPointRewardsMaster) {
    points.Chests.push_back({.Point = row->RequiredPoint,
                             .IsOpen = member->ReceiveTimingRewardPoint >= row->RequiredPoint,
                             .RewardMasters = RewardsOf(db, row->RewardPackageMasterId)});
  }
  if (!points.Chests.empty()) points.Chests.back().IsGorgeous = true;
  FillRatio(points);
  return points;
}

// Points of another category are no starting point for this gauge, so the new model then comes
// back unchanged.
PointMissionViewModel After(const PointMissionViewModel& before, PointMissionViewModel now) {
  if (before.PointCategory != now.PointCategory) return now;
  now.PreviousPoint = before.Point;
  if (now.PointCategory == MissionCategories::CircleWeekly) {
    // For the circle, there is something to receive only if the total has grown since the last
    // view and the member's own contribution is complete.
    now.NeedsReceivePointRewards = !now.MissingContribution && now.PreviousPoint < now.Point;
  }
  FillRatio(now);
  return now;
}

Task<> PointGauge::Show(PointMissionViewModel now) {
  constexpr double GainTime = 1.1, GaugeTime = 0.5;
  if (View->PointCategory != now.PointCategory) Clear();  // other chests, not the same that open
  now = After(*View, std::move(now));
  // Set up before the waits, so that leaving at a later point clears Gain too.
  AtEnd celebrated([this] {
    if (View->Gain) View.Update([](auto& points) { points.Gain = 0; });
  });
  // Equal or fewer points, as after a reset, are shown at once without sound or touch block.
  if (now.Point <= now.PreviousPoint) co_return void(View = std::move(now));
  auto block = touchBlock.Hold();
  now.Gain = now.Point - now.PreviousPoint;
  // Only Gain changes here; the gauge keeps its old place until the whole model follows after the
  // delay.
  View.Update([&](auto& points) { points.Gain = now.Gain; });
  Sound::Cues()(AudioSoundEffectTypes::Missiion);
  co_await Delay(GainTime);
  View = std::move(now);
  Sound::Cues()(AudioSoundEffectTypes::QuestLine);
  co_await Delay(GaugeTime);
}

Task<bool> PointGauge::HandOut(Task<Result<list<one<ReceivedThing>>>> claim,
                               std::function<Task<PointMissionViewModel>()> count) {
  constexpr double OpeningTime = 0.6;
  list<one<ReceivedThing>> things;
  {
    auto block = touchBlock.Hold();  // whoever turned the page now would never see what they get
    auto received = co_await std::move(claim);
    // A failed claim leaves View as it is, and neither the recount nor the window follows.
    if (HasFailed(toast, received)) co_return false;
    things = *received;
    // Has to be counted before the recount replaces View. The pause is for chests that open: from
    // 3 closed to 2 it waits, from 3 to 3 it doesn't.
    auto closed = std::ranges::count(View->Chests, false, &MissionChest::IsOpen);
    View = co_await count();
    if (std::ranges::count(View->Chests, false, &MissionChest::IsOpen) < closed) co_await Delay(OpeningTime);
  }
  // Stands outside the block's scope, because the player must be able to touch the reward window.
  co_await ShowRewards(std::move(things));
  co_return true;
}

Task<> PointGauge::ShowRewards(list<one<ReceivedThing>> things) {
  std::erase_if(things, [](auto& thing) { return thing->Type == ThingTypes::MissionPoint; });
  if (!things.empty()) co_await rewards.NavigateReward({{.ReceivedThings = things}});
}

Task<> PointGauge::Open(std::size_t chest) {
  if (chest >= View->Chests.size() || View->Chests[chest].RewardMasters.empty()) co_return;
  // The global Open; unqualified, the name would find this method instead.
  co_await ::Open(navigator, PointRewardWindowArgs{View->Chests[chest].RewardMasters});
}
