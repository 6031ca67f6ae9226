#pragma once

#include "game_ui/icons/icon_args.h"
#include "game_ui/sorting/sort_filter_bar.h"

// Lists that have no more than icons and names. Their kinds are those of the lists of characters and memories.

struct CharacterIconSortFilterArgs {
  ::IconArgs IconArgs;
  std::string Name;
  CharacterTypes CharacterType{};
};
extern const SortFilter<CharacterIconSortFilterArgs> CharacterIconSortFilter;

struct MemoryIconSortFilterArgs {
  ::IconArgs IconArgs;
  std::string Name;
  MemoryRarities RarityType{};
};
extern const SortFilter<MemoryIconSortFilterArgs> MemoryIconSortFilter;

struct CharacterBaseSortFilterViewModel {
  ::IconArgs IconArgs;
  i64 Id{};
  std::string Name;
};
extern const SortFilter<CharacterBaseSortFilterViewModel> CharacterBaseSortFilter;

struct CharacterSsrIllustrationSortFilterViewModel {
  ::IconArgs IconArgs;
  i64 Id{};
  std::string Name;
  CharacterAttributes Attribute{};
};
extern const SortFilter<CharacterSsrIllustrationSortFilterViewModel> CharacterSsrIllustrationSortFilter;
