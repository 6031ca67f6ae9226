/*
 * Turns a thumbnail into the arguments of an avatar icon, together with the ids they were made
 * from. Create does this for the player's own stored thumbnail by handing it to CreateFrom, which
 * looks up the asset ids of picture and frame.
 */
#include "game_ui/icons/avatar_icon.h"

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"

AvatarIconArgsFactoryResult AvatarIconArgsFactory::Create(const IMemoryDB& db) {
  return CreateFrom(*db.UserThumbnails.First());
}

AvatarIconArgsFactoryResult AvatarIconArgsFactory::CreateFrom(const Thumbnail& thumbnail) {
  IconAvatarArgs avatar{.IllustType = IconAvatarIllustAssetTypes::ScenarioLog};
  i64 shown{};
  // A character wins where both ids are set; with neither, ScenarioLog and id 0 remain.
  if (thumbnail.CharacterMasterId) {
    shown = *thumbnail.CharacterMasterId;
    avatar.IllustType = IconAvatarIllustAssetTypes::Character;
    avatar.IllustAssetId = ref<CharacterMaster>(shown)->AssetId;
  } else if (thumbnail.MemoryMasterId) {
    shown = *thumbnail.MemoryMasterId;
    avatar.IllustType = IconAvatarIllustAssetTypes::Memory;
    avatar.IllustAssetId = ref<MemoryMaster>(shown)->AssetId;
  }
  if (thumbnail.FrameMasterId) avatar.FrameAssetId = ref<ThumbnailFrameMaster>(thumbnail.FrameMasterId)->AssetId;
  return {.Type = avatar.IllustType,
          .IllustMasterId = shown,
          .FrameMasterId = thumbnail.FrameMasterId,
          .Args = {.MainArgs = avatar}};
}
