#pragma once

#include <span>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"
#include "game_ui/icons/icon_args.h"

class IGameNavigator;
class IMemoryDB;
struct CircleMember;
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
  double Ratio = 0, PreviousRatio = 0;
  std::vector<MissionChest> Chests;
  bool NeedsReceivePointRewards = false;
  bool DisablePlayTreasureAnimation = false;
  i32 ContributionPoint{};  // of the player to the circle
  i64 Gain{};               // points that the player has just earned, while they are celebrated
  FIELDS(Point, Ratio, Chests, DisablePlayTreasureAnimation, ContributionPoint, Gain)
};

/// Where a gauge stands whose chests are spread evenly, whatever their points: 0 to 1.
double CalculateGaugeRatio(i64 point, std::span<const i64> thresholds);

/// The category whose points the missions of this one bring; `Unknown` for none.
MissionCategories PointCategoryOf(MissionCategories category);
MissionPointTypes PointTypeOf(MissionCategories pointCategory);

PointMissionViewModel PointsOf(const IMemoryDB& db, MissionCategories pointCategory);
/// `total` is what all members have brought. Members take part from 200 points of their own on.
PointMissionViewModel CirclePoints(const IMemoryDB& db, i64 total);
/// The same, seen after `before`: the gauge moves from there.
PointMissionViewModel After(const PointMissionViewModel& before, PointMissionViewModel now);

/// The gauge of a screen. What the player has earned is seen first, then the gauge moves.
class PointGauge {
  IGameNavigator& navigator = Given();

 public:
  Property<PointMissionViewModel> View;
  /// Ends when the gauge stands where it belongs. The first points on a screen are there at once.
  Task<> Show(PointMissionViewModel now);
  void Clear() { View = PointMissionViewModel(); }
  /// What is in a chest.
  Task<> Open(std::size_t chest);
  ACTIONS(Open)
};
