#pragma once

#include <string>
#include <vector>

#include "game_ui/celebration/celebration.h"
#include "game_ui/circle_battle/location_panels.h"
#include "game_ui/reward/reward.h"

class IIconDetailNavigator;
struct CircleBattleRankingRewardMaster;
struct CircleBattleRewardResult;

/// What a circle has achieved since the player was here. The server has handed it out already.
struct SeasonNews {
  one<CircleBattleRewardResult> Rewards;
  opt<int> BeatenLevel;  // of the second boss
};

/// What a season brings: for each share of the first boss, for each level of the second, and for the circle's place
/// when all is over.
class SeasonRewards {
 public:
  /// What is won next.
  RewardInfoViewModel Next(const CircleBattleState& state) const;
  /// All that the present boss brings.
  Task<> Open(const CircleBattleState& state) const;
  /// What is to be told of it, one thing after the other.
  std::vector<LevelUpWindowArgs> Achieved(const CircleBattleState& state, const SeasonNews& news) const;

  /// What the circle's place in this event would bring now.
  std::vector<IconArgs> OfPlace(const one<EventMaster>& event, const CircleBattleResult& result) const;
  Task<> OpenPlaces(const one<EventMaster>& event, const one<CircleBattleResult>& result) const;

  /// Tells about the one that was touched.
  Task<> Tell(const std::vector<IconArgs>& shown, std::size_t place) const;

 private:
  using Rows = std::vector<TitledRewardWindowArgs::Row>;
  Rows ForShares(const CircleBattleState& state) const;
  Rows ForLevels(const CircleBattleState& state) const;
  std::vector<one<CircleBattleRankingRewardMaster>> ForPlaces(const one<EventMaster>& event) const;
  std::vector<IconArgs> IconsOf(opt<i64> package) const;

  IGameNavigator& navigator = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
};
