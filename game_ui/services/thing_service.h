#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IItemService;
class IMemoryDB;

struct ThingRetrieveDetailsResult {
  i64 Id{};
  ThingTypes Type{};
  std::string Name, Description, AssetId;
};

/// What a screen says of anything that the game can give.
class IThingService {
 public:
  virtual ~IThingService() = default;
  virtual ThingRetrieveDetailsResult RetrieveDetails(ThingTypes thingType, i64 thingId) const = 0;
};

class ThingService : public IThingService {
 public:
  using Exposes = Interfaces<IThingService>;
  ThingService(IMemoryDB& db, IItemService& items) : db(db), items(items) {}
  ThingRetrieveDetailsResult RetrieveDetails(ThingTypes thingType, i64 thingId) const override;

 private:
  IMemoryDB& db;
  IItemService& items;
};
