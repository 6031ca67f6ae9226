#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

/// The picture of a thing itself: a style card's own, and not that of its character.
class IAssetIdService {
 public:
  virtual ~IAssetIdService() = default;
  virtual std::string Retrieve(ThingTypes thingType, i64 thingId) const = 0;
};

class AssetIdService : public IAssetIdService {
 public:
  using Exposes = Interfaces<IAssetIdService>;
  std::string Retrieve(ThingTypes thingType, i64 thingId) const override;
};
