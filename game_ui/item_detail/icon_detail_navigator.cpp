/*
 * Chooses the detail window for an icon by asking which alternative its MainArgs hold. Characters
 * and memories open windows of their own; items, episodes, sound tracks and extra items all end in
 * the item detail window, with the args built here. ArgsOf does the mapping for extra items, whose
 * many types lead to different kinds of details. An icon or extra item that has no details ends in
 * an Argument error.
 */
#include "game_ui/item_detail/icon_detail_navigator.h"

#include "base/error.h"
#include "game_ui/character/character.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/party_memory/memory_detail.h"

namespace {

// Money, gems and points are shown as things by their type alone, without an id. Trophies and
// frames are found by the icon's ThingId, the rest by `extra`.
ItemDetailWindowArgs ArgsOf(const IconExtraItemArgs& item, std::optional<ExtraItemArgs> extra) {
  auto thing = [](ThingTypes type) { return ItemDetailWindowArgs{.ThingType = type}; };
  switch (item.ExtraItemType) {
    case ExtraItemTypes::Money: return thing(ThingTypes::Money);
    case ExtraItemTypes::Gem: return thing(ThingTypes::FreeGem);
    case ExtraItemTypes::PaidGem: return thing(ThingTypes::PaidGem);
    case ExtraItemTypes::Exp: return thing(ThingTypes::PlayerRankPoint);
    case ExtraItemTypes::MissionPoint: return thing(ThingTypes::MissionPoint);
    case ExtraItemTypes::LocationUnlockPoint: return thing(ThingTypes::LocationUnlockPoint);
    case ExtraItemTypes::Ore:
    case ExtraItemTypes::CircleExp:
      // What the caller gives wins; otherwise the type is enough, as the window then falls back on
      // the type's own name and description. A relic enters below this line and gets no such
      // default, so its caller has to give the args: the window throws without them.
      if (!extra) extra = ExtraItemArgs{.Type = item.ExtraItemType};
      [[fallthrough]];
    case ExtraItemTypes::Relic: return {.Type = ItemDetailTypes::ExtraItem, .ExtraItem = std::move(extra)};
    case ExtraItemTypes::Trophy: return {.Type = ItemDetailTypes::Trophy, .ThingId = *item.ThingId};
    // The id is set here, because OpenDetailWindow returns earlier for a frame icon without one.
    case ExtraItemTypes::ThumbnailFrame: return {.Type = ItemDetailTypes::ThumbnailFrame, .ThingId = *item.ThingId};
    default: throw Error(Error::Kinds::Argument, "there are no details of " + name_of(item.ExtraItemType));
  }
}

}  // namespace

Task<> IconDetailNavigator::OpenDetailWindow(IconArgs icon, IconDetailOptions options) {
  // Adds the caller's JumpFrom and flags. The character and memory windows below don't pass
  // through it and get neither.
  auto open = [&](ItemDetailWindowArgs args) {
    args.JumpFrom = options.JumpFrom;
    return OpenItemDetailWindow(navigator, std::move(args), options.Flags);
  };
  if (auto* character = std::get_if<IconCharacterArgs>(&icon.MainArgs)) {
    return Open(navigator, CharacterDetailWindowArgs{.Entities = {{.CharacterMasterId = character->MasterId}}});
  }
  if (auto* memory = std::get_if<IconMemoryArgs>(&icon.MainArgs)) {
    return Open(navigator, MemoryDetailWindowArgs{.MemoryMasterId = memory->MasterId});
  }
  if (auto* item = std::get_if<IconItemArgs>(&icon.MainArgs)) {
    // The return quantity and the location switch go along only here, since the window lists
    // locations for nothing but items.
    return open({.ThingType = ThingTypes::Item,
                 .ThingId = item->MasterId,
                 .ReturnQuantity = options.ReturnQuantity,
                 .DisableItemLocation = options.DisableItemLocation});
  }
  if (auto* episode = std::get_if<IconEpisodeArgs>(&icon.MainArgs)) {
    return open({.Type = ItemDetailTypes::EpisodeThing,
                 .ThingId = episode->EpisodeMasterId,
                 .EpisodeType = episode->EpisodeType});
  }
  if (auto* track = std::get_if<IconSoundTrackArgs>(&icon.MainArgs)) {
    return open({.Type = ItemDetailTypes::SoundTrack, .ThingId = track->SoundTrackMasterId});
  }
  if (auto* extra = std::get_if<IconExtraItemArgs>(&icon.MainArgs)) {
    // Has to stand before ArgsOf, which reads the id unasked. Nothing is opened, and the caller
    // gets a task over an empty list.
    if (extra->ExtraItemType == ExtraItemTypes::ThumbnailFrame && !extra->ThingId)
      return WhenAll(std::vector<Task<>>());
    return open(ArgsOf(*extra, std::move(options.ExtraItem)));
  }
  // This method is no coroutine, so the error leaves the call itself and not the awaiting of its
  // task.
  throw Error(Error::Kinds::Argument, "there are no details of icons of the type " + name_of(icon.Type()));
}
