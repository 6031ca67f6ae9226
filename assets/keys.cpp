#include "assets/keys.h"

#include "assets/enum_to_asset_id.h"

namespace {

std::string Join(std::initializer_list<std::string_view> parts) {
  std::string all;
  for (auto part : parts) all += part;
  return all;
}

}  // namespace

std::string AcquireBackgroundAssetKeyByType(BackgroundAssetTypes type, std::string_view id) {
  return type == BackgroundAssetTypes::Memory ? AcquireMemoryBackgroundKey(id) : AcquireAdventureBackgroundAssetKey(id);
}

std::string AcquireTalkVoiceKey(std::string_view id, std::string_view line) { return Join({"ASTM/", id, "/", line}); }
std::string AcquireSystemVoiceKey(std::string_view id) { return Join({"ASS/", id}); }
std::string AcquireSystemVoiceKey(std::string_view id, std::string_view line) {
  return Join({"ASS/", id, "/", line, ".ogg"});
}
std::string AcquireCharacterVoiceKey(std::string_view id, std::string_view line) {
  return Join({id, "/", line, ".ogg"});
}
std::string AcquireCharacterSystemVoiceKey(std::string_view character, std::string_view line) {
  return Join({"ASCS/", character, "/", line, ".ogg"});
}
std::string AcquireCharacterMiscellaneousVoiceKey(std::string_view character, std::string_view line) {
  return Join({"ASCM/", character, "/", line, ".ogg"});
}
std::string AcquireCharacterBattleVoiceKey(std::string_view character, std::string_view line) {
  return Join({"ASCB/", character, "/", line, ".ogg"});
}

std::string AcquireAttributeTextureKey(std::string_view name) {
  return Join({"Local/Ui Textures/attribute_", name, ".png"});
}
std::string AcquireAttributeTextureKey(CharacterAttributes attribute) {
  return AcquireAttributeTextureKey(EnumToAssetId::From(attribute));
}
std::string AcquireRoleTextureKey(std::string_view name) {
  return Join({"Local/Ui Textures/icon_role_", name, ".png"});
}
std::string AcquireRoleTextureKey(CharacterRoleTypes role) { return AcquireRoleTextureKey(EnumToAssetId::From(role)); }

std::string TryAcquireThingThumbnailKey(ThingTypes type, std::string_view id) {
  switch (type) {
    case ThingTypes::Item: return AcquireItemIconKey(id);
    case ThingTypes::Trophy: return AcquireTrophyKey(id);
    case ThingTypes::Money: return AcquireMoneyIconKey();
    case ThingTypes::FreeGem: return AcquireGemIconKey();
    case ThingTypes::PlayerRankPoint: return AcquireExpIconKey();
    case ThingTypes::HomeSoundtrack: return AcquireTrackTextureKey(id);
    case ThingTypes::LocationUnlockPoint: return AcquireLocationUnlockPointIconKey();
    default: return "";
  }
}
