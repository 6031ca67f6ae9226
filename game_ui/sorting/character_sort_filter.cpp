/*
 * Tells the sorting how to read a character or an episode. Each table pairs the number of a filter
 * or sort with a function that takes the value from a row, and the two SortFilter constants join
 * the tables for one kind of row. Characters from several sources become the same kind of row: the
 * other sources start from the constructor for CharacterMaster and then overwrite what they know
 * better. The bars at the end describe the search and buttons that go with the lists.
 */
#include "game_ui/sorting/character_sort_filter.h"

#include <limits>

#include "api/records/character.h"
#include "api/records/maze_run.h"
#include "api/records/party.h"
#include "api/records/story.h"

namespace {

/// No search goes on from one text into the next.
SearchText Searchable(std::initializer_list<std::string_view> texts) {
  // AB and CD become AB, a zero-width space and CD, a text that doesn't contain BC. The separator
  // is left out only while nothing has been added yet.
  SearchText all;
  for (auto text : texts) all.Text.append(all.Text.empty() ? "" : "\u200B").append(text);
  return all;
}

// ---- Characters

using Row = CharacterSortFilterModel;

/// Who fights in both rows is found in each.
FieldValue PositionOf(const Row& row) {
  using enum CharacterPositionTypes;
  if (row.PositionType != FrontBack) return Number(row.PositionType);
  // The value itself stays FrontBack, with Front and Back given as its equivalents.
  return EnumEquivalent{static_cast<i64>(FrontBack), {static_cast<i64>(Front), static_cast<i64>(Back)}};
}

// The operands are swapped: for a linked a and an unlinked b, false <=> true is less, which puts a
// first.
std::weak_ordering LinkedFirst(const Row& a, const Row& b) { return b.IsLevelLinked <=> a.IsLevelLinked; }

constexpr SortFilter<Row>::Filter CharacterFilters[] = {
    {i32(CharacterFilterTypes::Rarity), [](auto& row) { return Number(row.Rarity); }},
    {i32(CharacterFilterTypes::Attribute), [](auto& row) { return Number(row.Attribute); }},
    {i32(CharacterFilterTypes::Keyword),
     [](auto& row) -> FieldValue { return Searchable({row.Name, row.BaseName, row.BaseNameRuby}); }},
    {i32(CharacterFilterTypes::Class), [](auto& row) { return Number(row.Type); }},
    {i32(CharacterFilterTypes::Role), [](auto& row) { return Number(row.RoleType); }},
    {i32(CharacterFilterTypes::Position), PositionOf},
};
// Level, Affection and Power are read without a check, so these sorts are for rows whose
// constructor sets them. The one for CharacterMaster leaves all three empty.
constexpr SortFilter<Row>::Sort CharacterSorts[] = {
    {i32(SortTypes::Id), [](auto& row) { return Number(row.Id); }},
    {i32(SortTypes::Rarity), [](auto& row) { return Number(row.Rarity); }},
    {i32(SortTypes::Level), [](auto& row) { return Number(*row.Level); }, LinkedFirst},
    {i32(SortTypes::Affection), [](auto& row) { return Number(*row.Affection); }},
    {i32(SortTypes::Power), [](auto& row) { return Number(*row.Power); }},
};

// ---- Their episodes

using Story = CharacterEpisodeFilterModel;

// Read and Favorite have to yield the values of the buttons in ButtonsOf: Unread is 1 and Read is
// 2, and a true Favorite counts as 1, like FavoriteType::Favorite. Rarity is the default one of
// the master, not the one the player's character has now.
constexpr SortFilter<Story>::Filter EpisodeFilters[] = {
    {i32(CharacterEpisodeFilterTypes::Keyword),
     [](auto& row) -> FieldValue {
       return Searchable({row.EpisodeMaster->Title, row.CharacterMaster->Name, row.CharacterBaseMaster->Name,
                          row.CharacterBaseMaster->NameRuby, row.MemoryName});
     }},
    {i32(CharacterEpisodeFilterTypes::Read),
     [](auto& row) { return Number(row.Episode->IsRead ? ReadType::Read : ReadType::Unread); }},
    {i32(CharacterEpisodeFilterTypes::Rarity), [](auto& row) { return Number(row.CharacterMaster->DefaultRarity); }},
    {i32(CharacterEpisodeFilterTypes::Attribute), [](auto& row) { return Number(row.CharacterMaster->Attribute); }},
    {i32(CharacterEpisodeFilterTypes::Favorite), [](auto& row) { return Number(row.Favorite); }},
};
// These numbers aren't those of SortTypes, where 1 is Rarity: here 1 gives unread episodes 1 and
// read ones 0.
constexpr SortFilter<Story>::Sort EpisodeSorts[] = {
    {0, [](auto& row) -> FieldValue { return std::string(row.EpisodeMaster->Title); }},
    {1, [](auto& row) { return Number(!row.Episode->IsRead); }},
    {2, [](auto& row) { return Number(row.CharacterMaster->DefaultRarity); }},
    {3, [](auto& row) { return Number(row.CharacterMaster->Attribute); }},
};

}  // namespace

const SortFilter<CharacterSortFilterModel> CharacterSortFilter{CharacterFilters, CharacterSorts};
const SortFilter<CharacterEpisodeFilterModel> CharacterEpisodeSortFilter{EpisodeFilters, EpisodeSorts};

CharacterSortFilterModel::CharacterSortFilterModel(const CharacterMaster& master)
    : Id(master.Id),
      Rarity(master.DefaultRarity),
      Attribute(master.Attribute),
      Type(master.Type),
      RoleType(master.RoleType),
      PositionType(master.PositionType),
      Name(master.Name),
      BaseName(master.CharacterBaseMasterId->Name),
      BaseNameRuby(master.CharacterBaseMasterId->NameRuby) {}

CharacterSortFilterModel::CharacterSortFilterModel(const Character& character, i32 level, bool isLevelLinked)
    : CharacterSortFilterModel(*character.CharacterMasterId.Find()) {
  // The id and present rarity of the player's own character replace those of the master.
  Id = character.Id;
  Rarity = character.CharacterRarity;
  Level = level;
  IsLevelLinked = isLevelLinked;
  Affection = character.AffectionLevel;
  Power = character.CombatPower;
}

CharacterSortFilterModel::CharacterSortFilterModel(const PartyFormationCharacter& walker, i64 power)
    : CharacterSortFilterModel(*ref<CharacterMaster>(walker.CharacterMasterId).Find()) {
  // IsLevelLinked stays false for walkers, so LinkedFirst treats them all alike.
  Id = walker.Id;
  Rarity = walker.CharacterRarity;
  Level = walker.Level;
  Affection = walker.AffectionLevel;
  Power = power;
}

CharacterSortFilterModel::CharacterSortFilterModel(const TrialPartyCharacterMaster& trial)
    : CharacterSortFilterModel(*trial.CharacterMasterId.Find()) {
  // The highest id there is puts her last in ascending order. All lent characters share it, so it
  // can't tell them apart. Her rarity stays the master's default.
  Id = std::numeric_limits<i64>::max();
  Level = trial.Level;
  Affection = trial.AffectionLevel;
  Power = trial.CombatPower;
}

// The attributes are buttons on the bar itself; ChoicesOf leaves them out of the settings for
// characters and party formation.
SortFilterBar::Kind CharacterBar(SortFilterTypes list) {
  return {
      .List = list,
      .Rows = {{.FilterType = i32(CharacterFilterTypes::Attribute), .Buttons = ButtonsOf(FilterCellTypes::Attribute)}},
      .Inputs = {{.FilterType = i32(CharacterFilterTypes::Keyword), .Placeholder = "名前で検索"}}};
}

// Without a row of buttons here, the attributes are found in the settings instead. ChoicesOf has
// no sorts for this list, in keeping with DisableSort.
SortFilterBar::Kind CharacterEpisodeBar() {
  return {.List = SortFilterTypes::CharacterEpisode,
          .Inputs = {{.FilterType = i32(CharacterEpisodeFilterTypes::Keyword), .Placeholder = "名前やタイトルで検索"}},
          .HasOrder = false,
          .DisableSort = true};
}
