#pragma once

#include <span>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct PerkMaster;

/// One line of what a rank brings.
struct PerkArgs {
  AdditionalPerkTypes PerkType{};
  f32 TotalValue{};
  std::string Description;
  opt<i64> MItemId;
};

using Perks = std::vector<one<PerkMaster>>;
/// Those of all ranks up to this one. Trophies and frames belong to their own rank alone.
Perks PerksOfVipRank(const IMemoryDB& db, i32 vipRank);
/// Those of the subscriptions that still run.
Perks PerksOfSubscriptions(const IMemoryDB& db);
/// Without an item the perks for every item count.
f32 TotalOf(std::span<const one<PerkMaster>> perks, AdditionalPerkTypes type, opt<i64> itemMasterId = {});

/// The standing advantages of the player's rank and subscriptions.
class IPerkService {
 public:
  virtual ~IPerkService() = default;
  virtual f32 AcquirePerkValueByVipRank(AdditionalPerkTypes type, i32 vipRank, opt<i64> itemMasterId = {}) const = 0;
  virtual f32 AcquirePerkValueBySubscription(AdditionalPerkTypes type, opt<i64> itemMasterId = {}) const = 0;
  virtual std::vector<PerkArgs> CreatePerkArgsByVipRank(i32 vipRank) const = 0;
};

class PerkService : public IPerkService {
 public:
  using Exposes = Interfaces<IPerkService>;
  explicit PerkService(IMemoryDB& db) : db(db) {}
  f32 AcquirePerkValueByVipRank(AdditionalPerkTypes type, i32 vipRank, opt<i64> itemMasterId) const override;
  f32 AcquirePerkValueBySubscription(AdditionalPerkTypes type, opt<i64> itemMasterId) const override;
  std::vector<PerkArgs> CreatePerkArgsByVipRank(i32 vipRank) const override;

 private:
  IMemoryDB& db;
};
