#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "app/bgm_args.h"
#include "ui_framework/open.h"

struct CharacterModule;
struct SkillAndLevel;

// clang-format off
ENUMERATION(CharacterDetailTabTypes, None = 0, Info = 1, Skill = 2, Module = 3, Profile = 4, Memory = 5)
// clang-format on

/// A student of the player, the music that plays on, and those that the player can turn to from there.
struct CharacterDetailArgs {
  static constexpr auto Page = "GameUi/CharacterDetail";
  i64 CharacterId{};
  BgmArgs Bgm{};
  CharacterDetailTabTypes TabType = CharacterDetailTabTypes::Info;
  std::vector<i64> OrderedCharacterIds{};
  /// Students whom the game offers, in place of the player's own. `CharacterId` is then one of these.
  std::vector<i64> CharacterMasterIds{};
  FIELDS(CharacterId, TabType, OrderedCharacterIds, CharacterMasterIds)
};

/// Somebody whom a window shows: a student of the player, one as the game defines her, or an enemy.
struct CharacterDetailEntity {
  opt<i64> CharacterId{}, CharacterMasterId{}, EnemyMasterId{};
  opt<i32> Level{};
  opt<CharacterRarities> Rarity{};
  opt<i32> AffectionLevel{};
  opt<i32> EquipmentLevel{};  // of a student whom a quest lends: she is as strong for everybody
  list<one<SkillAndLevel>> CharacterSkills = std::nullopt;
  list<one<CharacterModule>> CharacterModules{};
};

struct CharacterDetailWindowArgs {
  static constexpr auto Window = "GameUi/CharacterDetailWindow";
  i32 SelectedIndex{};
  std::vector<CharacterDetailEntity> Entities{};
  opt<i32> MaxCharacterLevel{}, FixedCharacterLevel{};
  opt<i64> QuestMasterId{};
  CharacterDetailTabTypes TabType = CharacterDetailTabTypes::Info;
  FIELDS(SelectedIndex, MaxCharacterLevel, FixedCharacterLevel, QuestMasterId)
};
