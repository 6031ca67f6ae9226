/*
 * Fills a character icon from its records in a chain, from owned character to style with role to
 * style without, where a rarity already set is kept.
 */
#include "game_ui/icons/student_icon.h"

#include "api/records/character.h"

IconArgs IconWithoutRole(const CharacterMaster& style, IconCharacterArgs shown) {
  shown.MasterId = style.Id;
  shown.CharacterAttribute = style.Attribute;
  shown.AssetId = style.AssetId;
  if (shown.CharacterRarity == CharacterRarities::Unknown) shown.CharacterRarity = style.DefaultRarity;
  return {.Id = style.Id, .MainArgs = std::move(shown)};
}

IconArgs IconOfStudent(const CharacterMaster& style, IconCharacterArgs shown) {
  shown.CharacterRole = style.RoleType;
  return IconWithoutRole(style, std::move(shown));
}

IconArgs IconOfStudent(const Character& own, IconCharacterArgs shown) {
  // Must come before the call below, where `IconWithoutRole` would fill in the style's default
  // rarity.
  if (shown.CharacterRarity == CharacterRarities::Unknown) shown.CharacterRarity = own.CharacterRarity;
  auto icon = IconOfStudent(*own.CharacterMasterId, std::move(shown));
  // Replaces the style's id, which `MasterId` still holds.
  icon.Id = own.Id;
  return icon;
}
