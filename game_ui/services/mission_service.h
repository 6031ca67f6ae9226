#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;
struct GradualMissionGroup;
struct MissionStageMaster;

/// What the home screen suggests to do next.
struct GuideMissionArgs {
  std::string Description;
  opt<JumpTypes> JumpType;
  opt<i64> JumpTargetId;
};

/// The ones that everybody has.
extern const std::vector<MissionCategories> CommonMissions;

class IMissionService {
 public:
  virtual ~IMissionService() = default;
  virtual std::string GetDescriptionText(const MissionStageMaster& stage) const = 0;
  virtual std::optional<GuideMissionArgs> CreateGuideMissionArgs() const = 0;
  /// The runs of several days that still have a reward to give.
  virtual std::vector<one<GradualMissionGroup>> GetProcessingGradualMissionGroups() const = 0;
  virtual bool ExistsUnreceivedMission(const std::vector<MissionCategories>& categories) const = 0;
};

class MissionService : public IMissionService {
 public:
  using Exposes = Interfaces<IMissionService>;
  MissionService(IMemoryDB& db, IAdjustedTime& time) : db(db), time(time) {}
  std::string GetDescriptionText(const MissionStageMaster& stage) const override;
  std::optional<GuideMissionArgs> CreateGuideMissionArgs() const override;
  std::vector<one<GradualMissionGroup>> GetProcessingGradualMissionGroups() const override;
  bool ExistsUnreceivedMission(const std::vector<MissionCategories>& categories) const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
};
