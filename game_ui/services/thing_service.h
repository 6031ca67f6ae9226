/*
 * Gives screens a single lookup for the name, description and asset id of a thing, whatever table
 * it belongs to. The class behind the interface holds a reference to the item service, which must
 * outlive it.
 */
#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IItemService;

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
  explicit ThingService(IItemService& items) : items(items) {}
  ThingRetrieveDetailsResult RetrieveDetails(ThingTypes thingType, i64 thingId) const override;

 private:
  IItemService& items;
};
