/*
 * Turns a granted thing into icon arguments, a quantity and a name. `From` hands the thing to
 * `Drawn`, which picks a helper by type; the helper returns a `Named`, whose two halves `From`
 * moves into its result. `RewardIcons` does this for the rows of a reward package and keeps the
 * icons alone. `SkillKindsOf` serves the memory helper and is open to other callers too.
 */
#include "game_ui/icons/icon_args_from_thing.h"

#include "api/records/character.h"
#include "api/records/circle.h"
#include "api/records/home.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/services/item_service.h"
#include "game_ui/services/missing_data.h"

namespace {

// Icon and name are found together, so one lookup serves both.
struct Named {
  IconMainArgs Icon;
  std::string Name;
};

Named Item(const GrantedThing& thing, const IItemService& items) {
  auto item = items.RetrieveDetailsByMasterId(*thing.Id);
  return {IconItemArgs{.MasterId = item.ItemMasterId,
                       .ItemRarity = item.Rarity,
                       .Quantity = thing.Quantity,
                       .AssetId = item.AssetId,
                       .ItemCategory = item.Category,
                       .CharacterAttribute = item.Attribute},
          item.Name};
}

Named Character(ref<CharacterMaster> character) {
  // Level 1 is above zero, so the parts generated for this icon include a level text.
  return {IconOfStudent(*character, {.Level = 1}).MainArgs, character->Name};
}

Named Memory(ref<MemoryMaster> memory, const IMemoryDB& db) {
  // All skill kinds are passed on, though the icon has places for the first two only.
  return {IconMemoryArgs{.MasterId = memory,
                         .MemoryRarity = memory->Rarity,
                         .SkillKinds = SkillKindsOf(db, memory),
                         .AssetId = memory->AssetId},
          memory->Name};
}

Named Soundtrack(ref<HomeSoundtrackMaster> track) {
  return {IconSoundTrackArgs{.SoundTrackMasterId = track, .AssetId = track->AssetId}, track->Name};
}

Named CircleIcon(ref<CircleThumbnailIconMaster> icon) {
  return {IconAvatarArgs{.IllustType = IconAvatarIllustAssetTypes::Circle, .IllustAssetId = icon->AssetId},
          "サークルアイコン"};
}

/// What has no record of its own, or needs none to be drawn.
Named Extra(ExtraItemTypes type, const GrantedThing& thing) {
  // These two carry their id and no quantity, the rest the reverse. A trophy with id 7 gives
  // `ThingId` 7 and an empty `Quantity`; 500 money gives `Quantity` 500 and no id.
  bool isOne = type == ExtraItemTypes::Trophy || type == ExtraItemTypes::ThumbnailFrame;
  return {IconExtraItemArgs{.ExtraItemType = type,
                            .Quantity = isOne ? opt<i64>() : thing.Quantity,
                            .ThingId = isOne ? thing.Id : opt<i64>()},
          ExtraItemDefinition::Name(type)};
}

Named Drawn(const GrantedThing& thing, const IMemoryDB& db, const IItemService& items) {
  // Items, characters, memories, soundtracks and circle icons dereference `Id`, so things of these
  // types must carry one.
  switch (thing.Type) {
    case ThingTypes::Item: return Item(thing, items);
    case ThingTypes::Character: return Character(*thing.Id);
    case ThingTypes::Memory: return Memory(*thing.Id, db);
    case ThingTypes::HomeSoundtrack: return Soundtrack(*thing.Id);
    case ThingTypes::CircleThumbnailIcon: return CircleIcon(*thing.Id);
    case ThingTypes::ThumbnailFrame: return Extra(ExtraItemTypes::ThumbnailFrame, thing);
    case ThingTypes::Trophy: return Extra(ExtraItemTypes::Trophy, thing);
    case ThingTypes::Money: return Extra(ExtraItemTypes::Money, thing);
    case ThingTypes::FreeGem: return Extra(ExtraItemTypes::Gem, thing);
    case ThingTypes::PaidGem: return Extra(ExtraItemTypes::PaidGem, thing);
    case ThingTypes::PlayerRankPoint: return Extra(ExtraItemTypes::Exp, thing);
    case ThingTypes::MissionPoint: return Extra(ExtraItemTypes::MissionPoint, thing);
    case ThingTypes::CircleRankPoint: return Extra(ExtraItemTypes::CircleExp, thing);
    case ThingTypes::LocationUnlockPoint: return Extra(ExtraItemTypes::LocationUnlockPoint, thing);
    default:
      // A type without a case does not stop the caller: it is reported, and an empty slot with the
      // quantity but no name is returned.
      TellMissing("icon for things of the type " + name_of(thing.Type));
      return {IconEmptyArgs{.EmptyType = IconEmptyTypes::Empty, .Quantity = thing.Quantity}, ""};
  }
}

}  // namespace

IconArgsFromThingResult IconArgsFromThing::From(const GrantedThing& thing, bool disableAutoGenerateParts) const {
  auto drawn = Drawn(thing, db, items);
  // The quantity is returned as given, even where the icon itself carries none, as for a trophy.
  return {.Args = {.MainArgs = std::move(drawn.Icon), .DisableAutoGenerateParts = disableAutoGenerateParts},
          .Quantity = thing.Quantity,
          .Name = std::move(drawn.Name)};
}

std::vector<SkillKinds> SkillKindsOf(const IMemoryDB& db, i64 memoryMasterId) {
  std::vector<SkillKinds> kinds;
  // Keeps the order of the rows, and repeats a kind that two skills share.
  for (auto& skill : db.MemorySkillsMaster.GetByMemoryMasterId[memoryMasterId]) {
    kinds.push_back(skill->SkillMasterId->Kind);
  }
  return kinds;
}

std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const IIconArgsFromThing& icons,
                                  opt<i64> rewardPackageMasterId) {
  std::vector<IconArgs> rewards;
  if (!rewardPackageMasterId) return rewards;
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[*rewardPackageMasterId]) {
    // `*reward` becomes a `GrantedThing` through its converting constructor. Only `MainArgs` is
    // taken over, so the name and the separate quantity are dropped. A type without an icon leaves
    // no gap, so positions in the result need not match those of the rows.
    if (HasIcon(reward->ThingType)) rewards.push_back({.MainArgs = icons.From(*reward).Args.MainArgs});
  }
  return rewards;
}
