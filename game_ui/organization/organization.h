#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "api/records/maze_run.h"
#include "game_ui/header/header.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "ui_framework/open.h"

/// Somebody who can be put into a party, and what is known of them besides where the player has no such student.
struct SelectableCharacter {
  PartyMember Member;
  CharacterSortFilterModel SortFilterArgs;
  opt<i32> AffectionLevel{};
  list<one<SkillAndLevel>> CharacterSkills = std::nullopt;
  list<one<CharacterModule>> CharacterModules{};
};

/// The page on which the student of each slot is chosen. It saves the party, or tells the maze who goes on.
struct OrganizationArgs {
  static constexpr auto Page = "GameUi/Organization";
  opt<i64> PartyId{};
  opt<i64> QuestMasterId{};  // whose enemies are shown
  LevelRule Levels{};
  opt<CharacterAttributes> SpecifiedAttribute{};
  int SelectedSlotPosition = 0;
  std::optional<BonusCharacterArgs> BonusCharacters{};
  BgmTypes BgmType{};
  std::optional<HeaderArgs> Header{};
  ListTools Tools{};

  /// In the maze: those who walk it, in their places and to choose from.
  struct Maze {
    CharacterSlots Slots;
    std::vector<SelectableCharacter> Characters;
  };
  std::optional<Maze> InMaze{};
  FIELDS(PartyId, QuestMasterId, SpecifiedAttribute, SelectedSlotPosition, BgmType)
};
