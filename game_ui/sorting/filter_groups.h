#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "app/local_settings.h"
#include "base/fields.h"

// What players can choose from when they filter and sort.

enum class ReadType { None, Unread, Read };
enum class FavoriteType { None, Favorite };

/// One value of a filter: a word, or the picture that stands for it.
struct FilterButton {
  i64 Value{};
  std::string Text, Picture;
  bool IsOn = false;
  FIELDS(Value, Text, Picture, IsOn)
};

enum class FilterCellTypes {
  Read,
  Attribute,
  CharacterRarity,
  CharacterDefaultRarity,
  MemoryRarity,
  CharacterClass,
  CharacterRole,
  CharacterPosition,
  Favorite,
  SkillKind,
  Participated,
};
std::string NameOf(FilterCellTypes group);
std::vector<FilterButton> ButtonsOf(FilterCellTypes group);

/// The ways to sort lists of characters and memories. Devices keep their numbers.
enum class SortTypes { Id, Rarity, Level, Affection, Power };
std::string NameOf(SortTypes sort);

/// What a kind of list offers in its settings, by its own kinds of filters.
struct SortFilterChoices {
  struct Filter {
    i32 Kind;
    FilterCellTypes Group;
  };
  std::vector<Filter> Filters;
  std::vector<SortTypes> Sorts;
};
const SortFilterChoices& ChoicesOf(SortFilterTypes list);
