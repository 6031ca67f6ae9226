#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;

/// The picture of a thing itself: a style card's own, and not that of its character.
class IAssetIdService {
 public:
  virtual ~IAssetIdService() = default;
  virtual std::string Retrieve(ThingTypes thingType, i64 thingId) const = 0;
};

class AssetIdService : public IAssetIdService {
 public:
  using Exposes = Interfaces<IAssetIdService>;
  explicit AssetIdService(IMemoryDB& db) : db(db) {}
  std::string Retrieve(ThingTypes thingType, i64 thingId) const override;

 private:
  IMemoryDB& db;
};
