#include "game_ui/services/asset_id_service.h"

#include "api/records/character.h"
#include "api/records/home.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/player.h"

std::string StandAssetIdOf(const CharacterMaster& character) {
  return character.CustomStandAssetId.empty() ? character.AssetId : character.CustomStandAssetId;
}

std::string AssetIdService::Retrieve(ThingTypes thingType, i64 thingId) const {
  switch (thingType) {
    case ThingTypes::Item: return ref<ItemMaster>(thingId)->AssetId;
    case ThingTypes::Character: return ref<CharacterMaster>(thingId)->AssetId;
    case ThingTypes::ThumbnailFrame: return ref<ThumbnailFrameMaster>(thingId)->AssetId;
    case ThingTypes::Memory: return ref<MemoryMaster>(thingId)->AssetId;
    case ThingTypes::HomeSoundtrack: return ref<HomeSoundtrackMaster>(thingId)->AssetId;
    default: return "";
  }
}
