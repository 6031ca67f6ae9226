/*
 * Supplies the names, buttons and settings with which players filter and sort lists. ChoicesOf
 * tells which groups a list offers and under which of its own filter numbers; NameOf and ButtonsOf
 * then give a group its heading and its buttons. A button's Value has to be the number that the
 * list's SortFilter reads from a row, or choosing it would find nothing. All of it is fixed data,
 * and ButtonsOf builds a new vector for each call, with no button switched on.
 */
#include "game_ui/sorting/filter_groups.h"

#include "assets/enum_to_asset_id.h"
#include "assets/keys.h"
#include "base/error.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/sorting/memory_sort_filter.h"

using EnumToAssetId::From;

namespace {

/// All values of an enumeration that has pictures for them.
template <class E>
std::vector<FilterButton> Pictured(auto keyOf) {
  // The buttons follow the order of the rows in Ids and carry no text. E can't be deduced from the
  // argument, so callers have to name it.
  std::vector<FilterButton> buttons;
  for (auto& [value, id] : EnumToAssetId::Ids<E>.Rows) {
    buttons.push_back({.Value = static_cast<i64>(value), .Picture = keyOf(std::string_view(id))});
  }
  return buttons;
}

/// All that have names.
template <class E>
std::vector<FilterButton> Named(const Words<E>& names, auto keyOf) {
  std::vector<FilterButton> buttons;
  for (auto& [value, name] : names.Rows) {
    // Here keyOf gets the value itself, not an asset id as in Pictured, and may return an empty
    // key where a button has only its text.
    buttons.push_back({.Value = static_cast<i64>(value), .Text = name, .Picture = keyOf(value)});
  }
  return buttons;
}

template <class E>
FilterButton Word(E value, const char* text) {
  return {.Value = static_cast<i64>(value), .Text = text};
}

}  // namespace

std::string NameOf(FilterCellTypes group) {
  // Character and memory rarities share one heading; no list in ChoicesOf offers both.
  static constexpr Words<FilterCellTypes> Names{{
      {FilterCellTypes::Read, "既読・未読"},
      {FilterCellTypes::Attribute, "属性"},
      {FilterCellTypes::CharacterRarity, "レアリティ"},
      {FilterCellTypes::CharacterDefaultRarity, "初期レアリティ"},
      {FilterCellTypes::MemoryRarity, "レアリティ"},
      {FilterCellTypes::CharacterClass, "タイプ"},
      {FilterCellTypes::CharacterRole, "ロール"},
      {FilterCellTypes::CharacterPosition, "配置"},
      {FilterCellTypes::Favorite, "お気に入り"},
      {FilterCellTypes::SkillKind, "スキル"},
      {FilterCellTypes::Participated, "参加"},
  }};
  return Names(group);
}

std::vector<FilterButton> ButtonsOf(FilterCellTypes group) {
  switch (group) {
    case FilterCellTypes::Read: return {Word(ReadType::Unread, "未読"), Word(ReadType::Read, "既読")};
    case FilterCellTypes::Favorite: return {Word(FavoriteType::Favorite, "お気に入り")};
    // A plain 1 instead of an enumeration's value, so a filter for this group has to yield 1 for
    // those who take part.
    case FilterCellTypes::Participated: return {Word(1, "参加中")};
    case FilterCellTypes::CharacterRarity: return Pictured<CharacterRarities>(AcquireRarityTextureKey);
    case FilterCellTypes::MemoryRarity: return Pictured<MemoryRarities>(AcquireRarityTextureKey);
    // Offers just three rarities, where CharacterRarity takes every one listed in Ids. The braces
    // are needed, because later case labels may not jump past the initialization of the vector.
    case FilterCellTypes::CharacterDefaultRarity: {
      using enum CharacterRarities;
      std::vector<FilterButton> buttons;
      for (auto rarity : {R, Sr, Ssr}) {
        buttons.push_back({.Value = static_cast<i64>(rarity), .Picture = AcquireRarityTextureKey(From(rarity))});
      }
      return buttons;
    }
    case FilterCellTypes::SkillKind: return Pictured<AdditionalSkillKindFlags>(AcquireKindIconTextureKey);
    case FilterCellTypes::Attribute:
      return Named(TextDefinition::CharacterAttribute, [](auto value) { return AcquireAttributeTextureKey(value); });
    case FilterCellTypes::CharacterRole:
      return Named(TextDefinition::CharacterRole, [](auto value) { return AcquireRoleTextureKey(value); });
    case FilterCellTypes::CharacterClass:
      return Named(TextDefinition::CharacterType,
                   [](auto value) { return AcquireCharacterTypeTextureKey(From(value)); });
    // Positions get an empty picture key, so the name alone tells them apart.
    case FilterCellTypes::CharacterPosition:
      return Named(TextDefinition::CharacterPositionType, [](auto) { return ""; });
  }
  // Every group has a case that returns, so only a number outside the enumeration comes here.
  return {};
}

std::string NameOf(SortTypes sort) {
  static constexpr Words<SortTypes> Names{{
      {SortTypes::Id, "入手順"},
      {SortTypes::Rarity, "レアリティ"},
      {SortTypes::Level, "レベル"},
      {SortTypes::Affection, "親愛度"},
      {SortTypes::Power, "戦闘力"},
  }};
  return Names(sort);
}

// Both enumerations are opened at once, so a value of the same name in FilterCellTypes and
// SortTypes wouldn't compile. The choices are static: they are built on the first call, and the
// reference stays valid afterwards.
const SortFilterChoices& ChoicesOf(SortFilterTypes list) {
  using enum FilterCellTypes;
  using enum SortTypes;
  using Student = CharacterFilterTypes;
  using Story = CharacterEpisodeFilterTypes;
  using Photo = MemoryFilterTypes;
  using PhotoStory = MemoryEpisodeFilterTypes;
  // These must come before the choices below, which copy them. Their order needn't follow the
  // numbers of SortTypes.
  static const std::vector<SortTypes> OfCharacters{Id, Level, Rarity, Affection, Power}, OfMemories{Id, Rarity};
  // Each pair joins a filter number of the list with a group of buttons. Such a number has a
  // meaning only within its list: 0 is Rarity for characters but Keyword for their episodes.
  // Characters offers Role, and Party offers Position in its place.
  static const SortFilterChoices Characters{{{i32(Student::Rarity), CharacterRarity},
                                             {i32(Student::Class), CharacterClass},
                                             {i32(Student::Role), CharacterRole}},
                                            OfCharacters},
      Party{{{i32(Student::Rarity), CharacterRarity},
             {i32(Student::Class), CharacterClass},
             {i32(Student::Position), CharacterPosition}},
            OfCharacters},
      Bases{{}, {Id}},
      CharacterEpisodes{{{i32(Story::Read), Read},
                         {i32(Story::Rarity), CharacterDefaultRarity},
                         {i32(Story::Attribute), Attribute},
                         {i32(Story::Favorite), Favorite}},
                        {}},
      MemoryEpisodes{{{i32(PhotoStory::Read), Read}, {i32(PhotoStory::Rarity), MemoryRarity}}, {}},
      Memories{{{i32(Photo::Rarity), MemoryRarity}}, OfMemories}, Nothing;
  switch (list) {
    case SortFilterTypes::None: return Nothing;
    case SortFilterTypes::Character: return Characters;
    case SortFilterTypes::CharacterBase: return Bases;
    case SortFilterTypes::CharacterEpisode: return CharacterEpisodes;
    case SortFilterTypes::MemoryEpisode: return MemoryEpisodes;
    case SortFilterTypes::Memory:
    case SortFilterTypes::MemoryOrganization: return Memories;
    case SortFilterTypes::CharacterOrganization: return Party;
    // None gets empty settings above, but a list without a case is refused.
    default: throw Error(Error::Kinds::Argument, "This list has no settings");
  }
}
