#pragma once

#include <functional>
#include <span>
#include <vector>

#include "api/connection/api_client.h"
#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"
#include "game_ui/icons/icon_args.h"

class IGameNavigator;
class IMemoryDB;
class IRewardService;
class IToastComponent;
class ITouchBlockComponent;
struct MissionMaster;
struct ReceivedThing;
struct RewardMaster;

/// A reward on the way of a gauge.
struct MissionChest {
  i64 Point{};  // that open it
  bool IsOpen = false, IsGorgeous = false;
  list<one<RewardMaster>> RewardMasters;
  std::vector<IconArgs> Icon;  // of what is inside, where the gauge shows it
  FIELDS(Point, IsOpen, IsGorgeous, Icon)
};

/// The points that missions bring, and the chests that they open. Zero chests where a category has none.
struct PointMissionViewModel {
  MissionCategories PointCategory{};
  i64 Point{}, PreviousPoint{};  // the latter is what the gauge showed before
  double Ratio = 0;
  std::vector<MissionChest> Chests;
  bool NeedsReceivePointRewards = false;
  /// What the player has done for the circle, and what is missing until its chests open for them, too.
  std::string ContributionPoint{};
  i32 MissingContribution{};
  i64 Gain{};                 // points that the player has just earned, while they are celebrated
  std::string Sign = "star";  // of this kind of points
  FIELDS(Point, Ratio, Chests, ContributionPoint, MissingContribution, Gain, Sign)
};

/// Where a gauge stands whose chests are spread evenly, whatever their points: 0 to 1.
double CalculateGaugeRatio(i64 point, std::span<const i64> thresholds);

/// The category whose points the missions of this one bring; `Unknown` for none.
MissionCategories PointCategoryOf(MissionCategories category);
MissionPointTypes PointTypeOf(MissionCategories pointCategory);

PointMissionViewModel PointsOf(const IMemoryDB& db, MissionCategories pointCategory);
/// How far the player has come with a mission whose stages are the points to reach.
PointMissionViewModel PointsOf(const IMemoryDB& db, const one<MissionMaster>& mission, MissionPointTypes type);
/// `total` is what all members have brought. Members take part from 200 points of their own on.
PointMissionViewModel CirclePoints(const IMemoryDB& db, i64 total);
/// The same, seen after `before`: the gauge moves from there.
PointMissionViewModel After(const PointMissionViewModel& before, PointMissionViewModel now);

/// The gauge of a screen. What the player has earned is seen first, then the gauge moves, and at last its chests open.
class PointGauge {
  IGameNavigator& navigator = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
  ITouchBlockComponent& touchBlock = Given();

 public:
  Property<PointMissionViewModel> View;
  /// Ends when the gauge stands where it belongs. The first points on a screen are there at once.
  Task<> Show(PointMissionViewModel now);
  /// Opens the chests that the gauge has reached, once the server says so to `claim`. False when it doesn't.
  Task<bool> HandOut(Task<Result<list<one<ReceivedThing>>>> claim, std::function<Task<PointMissionViewModel>()> count);
  /// Points are seen in the gauge, all other things in a window.
  Task<> ShowRewards(list<one<ReceivedThing>> things);
  void Clear() { View = PointMissionViewModel(); }
  /// What is in a chest.
  Task<> Open(std::size_t chest);
  ACTIONS(Open)
};
