#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

struct CharacterTeamMaster;

// Short explanations of what a student can be: which attribute beats hers, what her role does, where she fights best.

// clang-format off
ENUMERATION(CharacterTips, Attribute = 0, Type = 1, Position = 2, Role = 3)
// clang-format on

struct CharacterTraits {
  CharacterAttributes Attribute{};
  CharacterTypes Type{};
  CharacterRoleTypes Role{};
  CharacterPositionTypes Position{};
};
/// The one that explains this trait, with hers marked in it.
Task<> OpenCharacterTips(IGameNavigator& navigator, CharacterTips kind, const CharacterTraits& traits);

/// Which attribute beats which.
struct TipsTextureArgs {
  static constexpr auto Window = "GameUi/TipsTextureWindow";
};
struct CharacterRoleTipsArgs {
  static constexpr auto Window = "GameUi/CharacterRoleTipsWindow";
  CharacterRoleTypes SelectedRole{};  // whose row is marked
  FIELDS(SelectedRole)
};
/// What a role means, alone.
struct TextureDetailInfoArgs {
  static constexpr auto Window = "GameUi/TextureDetailInfoWindow";
  CharacterRoleTypes RoleType = CharacterRoleTypes::Tank;
  FIELDS(RoleType)
};
/// A club. True when the player wants to know more.
struct TeamInfoQuickArgs {
  static constexpr auto Window = "GameUi/TeamInfoQuickWindow";
  using Result = bool;
  i64 CharacterTeamMasterId{};
  FIELDS(CharacterTeamMasterId)
};
