#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct TrophyMaster;

class ITrophyService {
 public:
  virtual ~ITrophyService() = default;
  /// One of each group: the player's highest, or else the first that can be won.
  virtual std::vector<one<TrophyMaster>> GetMaxRankTrophyMasters(TrophyTypes type) const = 0;
};

class TrophyService : public ITrophyService {
 public:
  using Exposes = Interfaces<ITrophyService>;
  explicit TrophyService(IMemoryDB& db) : db(db) {}
  std::vector<one<TrophyMaster>> GetMaxRankTrophyMasters(TrophyTypes type) const override;

 private:
  IMemoryDB& db;
};
