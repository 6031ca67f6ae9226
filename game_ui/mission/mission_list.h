#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class IEventService;
class IIconArgsFromThing;
class IMemoryDB;
class IMissionService;
class IUnlockFunctionService;
struct Mission;
struct MissionMaster;

ENUMERATION(MissionButtonTypes, None, Challenge, Receive, Received)

/// One mission, as its row shows it.
struct MissionListCell {
  i64 Id{};  // of the mission's master row
  std::string Description;
  i64 CurrentCount{}, StageGoalValue{}, RewardPoint{};
  std::vector<IconArgs> RewardIcons;
  opt<JumpTypes> JumpType;
  opt<i64> JumpTargetId;
  ByName<MissionButtonTypes> ButtonType;
  bool DisableButon = false;
  std::string LockText;  // why the feature of this mission is closed
  FIELDS(Id, Description, CurrentCount, StageGoalValue, RewardPoint, RewardIcons, ButtonType, DisableButon, LockText)
};

/// Everything that a category offers now.
struct MissionList {
  std::vector<MissionListCell> Missions;  // what can be received comes first
  opt<Instant> ExpiredTime;
  bool CanReceive = false, CanReceiveInBulk = false;
  /// All is done: its missions, or the points that they could bring.
  bool IsCompleted = false;
};

/// The rules by which missions are listed.
class MissionLists {
 public:
  MissionList Of(MissionCategories category, opt<i64> eventGroupMasterId) const;
  /// Those of the categories in which this event has a mission at all.
  std::vector<MissionCategories> WithMissions(std::vector<MissionCategories> categories, i64 eventGroupMasterId) const;
  /// "1日03時間", "23時間05分", or "soon..." in the last minute; nothing when it is over.
  std::string RemainingText(opt<Instant> end) const;
  /// What a category says that has nothing to do, and when that changes.
  std::string EmptyText(MissionCategories category, opt<i64> eventGroupMasterId) const;

 private:
  bool IsListed(const MissionMaster& mission) const;
  /// When missions of this kind begin anew.
  opt<Instant> ResetOf(MissionCategories category) const;
  opt<Instant> EndOf(const MissionMaster& mission) const;
  MissionListCell CellOf(const one<MissionMaster>& mission, const Mission& progress) const;
  bool HasAllPointsOf(MissionCategories category) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IEventService& events = Given();
  IIconArgsFromThing& icons = Given();
  IMissionService& missions = Given();
  IUnlockFunctionService& functions = Given();
};

MissionButtonTypes GenerateButtonType(bool isRewardReceived, i64 count, i64 goal, opt<JumpTypes> jump);
