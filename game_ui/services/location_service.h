#pragma once

#include "api/records/record.h"

struct LocationNodeMaster;

/// How far the player has come on the maps of quests and stories.
class ILocationService {
 public:
  virtual ~ILocationService() = default;
  /// The furthest node of a map that the player can reach; none on a map without nodes.
  virtual one<LocationNodeMaster> MaxAccessibleLocationNode(i64 locationMasterId) const = 0;
  virtual bool IsClearedAllNormalEventQuest(i64 eventMasterId) const = 0;
};
