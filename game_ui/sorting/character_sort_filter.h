#pragma once

#include "api/records/enumerations.h"
#include "game_ui/sorting/sort_filter_bar.h"

struct Character;
struct CharacterBaseMaster;
struct CharacterMaster;
struct Episode;
struct EpisodeMaster;
struct PartyFormationCharacter;
struct TrialPartyCharacterMaster;

enum class CharacterFilterTypes { Rarity, Attribute, Keyword, Class, Role, Position };

/// A row of a list of characters: the player's own, or others that can be chosen.
struct CharacterSortFilterModel {
  i64 Id{};
  CharacterRarities Rarity{};
  CharacterAttributes Attribute{};
  CharacterTypes Type{};
  CharacterRoleTypes RoleType{};
  CharacterPositionTypes PositionType{};
  std::string Name, BaseName, BaseNameRuby;
  opt<i32> Level;
  bool IsLevelLinked = false;
  opt<i32> Affection;
  opt<i64> Power;

  CharacterSortFilterModel() = default;
  /// The level that is shown may be a linked one.
  CharacterSortFilterModel(const Character& character, i32 level, bool isLevelLinked);
  explicit CharacterSortFilterModel(const CharacterMaster& master);
  /// Who walks the maze, or helps there: as strong as the server says, whatever the player has reached with her.
  CharacterSortFilterModel(const PartyFormationCharacter& walker, i64 power);
  /// Somebody whom a quest lends. She comes after all others.
  explicit CharacterSortFilterModel(const TrialPartyCharacterMaster& trial);
};
extern const SortFilter<CharacterSortFilterModel> CharacterSortFilter;
/// With the attributes to choose from, and a search. Party formation has settings of its own.
SortFilterBar::Kind CharacterBar(SortFilterTypes list = SortFilterTypes::Character);

enum class CharacterEpisodeFilterTypes { Keyword, Read, Rarity, Attribute, Favorite };

struct CharacterEpisodeFilterModel {
  one<::EpisodeMaster> EpisodeMaster;
  one<::Episode> Episode;  // none as long as the player has not read it
  one<::CharacterMaster> CharacterMaster;
  one<::CharacterBaseMaster> CharacterBaseMaster;
  std::string MemoryName;  // of the memory that it gives
  bool Favorite = false;
};
extern const SortFilter<CharacterEpisodeFilterModel> CharacterEpisodeSortFilter;
SortFilterBar::Kind CharacterEpisodeBar();
