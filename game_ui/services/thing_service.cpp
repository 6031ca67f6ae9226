/*
 * Looks up what a screen shows of a thing, by a type and an id. The type decides where to look:
 * items go through the item service, five other types read their master record, and currencies and
 * points take fixed texts by kind. A field that a type does not fill stays empty.
 */
#include "game_ui/services/thing_service.h"

#include "api/records/character.h"
#include "api/records/home.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/item_service.h"

namespace {

// None marks types that have no fixed text, and RetrieveDetails relies on it to tell them apart.
ExtraItemTypes ExtraItemOf(ThingTypes type) {
  switch (type) {
    case ThingTypes::Money: return ExtraItemTypes::Money;
    case ThingTypes::FreeGem: return ExtraItemTypes::Gem;
    case ThingTypes::PaidGem: return ExtraItemTypes::PaidGem;
    case ThingTypes::PlayerRankPoint: return ExtraItemTypes::Exp;
    case ThingTypes::MissionPoint: return ExtraItemTypes::MissionPoint;
    case ThingTypes::LocationUnlockPoint: return ExtraItemTypes::LocationUnlockPoint;
    default: return ExtraItemTypes::None;
  }
}

}  // namespace

ThingRetrieveDetailsResult ThingService::RetrieveDetails(ThingTypes thingType, i64 thingId) const {
  ThingRetrieveDetailsResult details{.Id = thingId, .Type = thingType};
  // Fills in the texts around the id and type set above, and returns a copy.
  auto tell = [&](std::string name, std::string description, std::string asset) {
    details.Name = std::move(name);
    details.Description = std::move(description);
    details.AssetId = std::move(asset);
    return details;
  };
  switch (thingType) {
    case ThingTypes::Item: {
      auto item = items.RetrieveDetailsByMasterId(thingId);
      return tell(item.Name, item.Description, item.AssetId);
    }
    case ThingTypes::Character: {
      ref<CharacterMaster> character(thingId);
      return tell(character->Name, "", character->AssetId);
    }
    case ThingTypes::ThumbnailFrame: {
      ref<ThumbnailFrameMaster> frame(thingId);
      return tell(frame->Name, frame->Description, frame->AssetId);
    }
    case ThingTypes::Trophy: return tell(ref<TrophyMaster>(thingId)->Name, "", "");
    case ThingTypes::Memory: {
      ref<MemoryMaster> memory(thingId);
      return tell(memory->Name, memory->Description, memory->AssetId);
    }
    case ThingTypes::HomeSoundtrack: {
      ref<HomeSoundtrackMaster> soundtrack(thingId);
      return tell(soundtrack->Name, "", soundtrack->AssetId);
    }
    default: {
      auto extra = ExtraItemOf(thingType);
      // A type that nothing here knows gives a wholly empty result, without even the id and type
      // that were asked for.
      if (extra == ExtraItemTypes::None) return {};
      return tell(ExtraItemDefinition::Name(extra), ExtraItemDefinition::Description(extra), "");
    }
  }
}
