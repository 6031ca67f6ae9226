/*
 * Makes lists of icons filterable and sortable. A value comes either from the icon's own
 * arguments, by way of Shown, or from the row around them. Students and memories use the filter
 * and sort numbers of their full lists, while bases and illustrations have small tables numbered
 * from 0; the constants at the end join the tables for each kind of row.
 */
#include "game_ui/sorting/icon_sort_filter.h"

#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/sorting/memory_sort_filter.h"

namespace {

using Student = CharacterIconSortFilterArgs;
using Photo = MemoryIconSortFilterArgs;
using Base = CharacterBaseSortFilterViewModel;
using Illustration = CharacterSsrIllustrationSortFilterViewModel;

/// What the icon itself knows of its student.
template <auto Field>
FieldValue Shown(const Student& row) {
  // The icon may show something other than a character. Then get_if gives null and the field's
  // default value is used, 0 for a number.
  auto* student = std::get_if<IconCharacterArgs>(&row.IconArgs.MainArgs);
  return Number(student ? student->*Field : decltype(student->*Field){});
}

// The search text is a single name, so nothing has to be kept apart as Searchable does for
// several.
constexpr SortFilter<Student>::Filter StudentFilters[] = {
    {i32(CharacterFilterTypes::Rarity), Shown<&IconCharacterArgs::CharacterRarity>},
    {i32(CharacterFilterTypes::Attribute), Shown<&IconCharacterArgs::CharacterAttribute>},
    {i32(CharacterFilterTypes::Keyword), [](auto& row) -> FieldValue { return SearchText{row.Name}; }},
    {i32(CharacterFilterTypes::Class), [](auto& row) { return Number(row.CharacterType); }},
};
constexpr SortFilter<Student>::Sort StudentSorts[] = {
    {i32(SortTypes::Id), [](auto& row) { return Number(row.IconArgs.Id); }},
    {i32(SortTypes::Rarity), Shown<&IconCharacterArgs::CharacterRarity>},
    {i32(SortTypes::Level), Shown<&IconCharacterArgs::Level>},
};

constexpr SortFilter<Photo>::Filter PhotoFilters[] = {
    {i32(MemoryFilterTypes::Rarity), [](auto& row) { return Number(row.RarityType); }},
};
// The extra comparison for Rarity goes by ascending Id. Its return type is written out because <=>
// on integers gives strong_ordering.
constexpr SortFilter<Photo>::Sort PhotoSorts[] = {
    {i32(SortTypes::Id), [](auto& row) { return Number(row.IconArgs.Id); }},
    {i32(SortTypes::Rarity), [](auto& row) { return Number(row.RarityType); },
     [](auto& a, auto& b) -> std::weak_ordering { return a.IconArgs.Id <=> b.IconArgs.Id; }},
};

// 0 is also the number of SortTypes::Id, the one sort that ChoicesOf lists for bases.
constexpr SortFilter<Base>::Sort BaseSorts[] = {{0, [](auto& row) { return Number(row.Id); }}};

// 0 is the attribute here, unlike in CharacterFilterTypes, where it is Rarity.
constexpr SortFilter<Illustration>::Filter IllustrationFilters[] = {
    {0, [](auto& row) { return Number(row.Attribute); }},
};
constexpr SortFilter<Illustration>::Sort IllustrationSorts[] = {{0, [](auto& row) { return Number(row.Id); }}};

}  // namespace

const SortFilter<Student> CharacterIconSortFilter{StudentFilters, StudentSorts};
const SortFilter<Photo> MemoryIconSortFilter{PhotoFilters, PhotoSorts};
// Bases have no filters, hence the empty first table.
const SortFilter<Base> CharacterBaseSortFilter{{}, BaseSorts};
const SortFilter<Illustration> CharacterSsrIllustrationSortFilter{IllustrationFilters, IllustrationSorts};
