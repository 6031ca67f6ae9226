#pragma once

#include <span>
#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;

struct PartyBuffRetrieveResult {
  static constexpr const char* AttributeOrTeamBuffEmptyAssetId = "0";

  opt<i64> AttributeOrTeamBuffDetailMasterId;
  std::string AttributeOrTeamBuffAssetId = AttributeOrTeamBuffEmptyAssetId;
  std::vector<i64> CleverBuffDetailMasterIds;
};

/// The bonuses that a party earns by the attributes of its members.
class IPartyBuffService {
 public:
  virtual ~IPartyBuffService() = default;
  virtual PartyBuffRetrieveResult Retrieve(std::span<const i64> characterOrEnemyMasterIds, bool isEnemy) const = 0;
};

class PartyBuffService : public IPartyBuffService {
 public:
  using Exposes = Interfaces<IPartyBuffService>;
  explicit PartyBuffService(IMemoryDB& db) : db(db) {}
  PartyBuffRetrieveResult Retrieve(std::span<const i64> characterOrEnemyMasterIds, bool isEnemy) const override;

 private:
  IMemoryDB& db;
};
