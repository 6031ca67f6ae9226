#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

struct CharacterMaster;

/// The figure of who stands somewhere: some styles have one of their own for that.
std::string StandAssetIdOf(const CharacterMaster& character);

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
