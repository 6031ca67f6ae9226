/*
 * Describes memories and their episodes to the sorting code: what each row answers to a filter or
 * a sort, and which tools stand above either list. A memory's model takes its values out of the
 * master data when it is built, so its columns read nothing but the row itself, while an episode's
 * columns follow the row's references whenever they are asked. Each kind named in a bar needs a
 * column in the filter table of its list, because a condition without one ends in an error.
 */
#include "game_ui/sorting/memory_sort_filter.h"

#include "api/records/party.h"
#include "api/records/story.h"
#include "game_ui/icons/icon_args_from_thing.h"

namespace {

// Joins the flags of all skills by OR, so a memory with two kinds answers to either. Without
// skills the value stays 0, which holds no flag.
FieldValue SkillsOf(const MemorySortFilterModel& row) {
  EnumFlags skills;
  for (auto kind : row.SkillKinds) skills.Value |= static_cast<i64>(FlagOf(kind));
  return skills;
}

constexpr SortFilter<MemorySortFilterModel>::Filter MemoryFilters[] = {
    {i32(MemoryFilterTypes::Rarity), [](auto& row) { return Number(row.Rarity); }},
    {i32(MemoryFilterTypes::Keyword), [](auto& row) -> FieldValue { return SearchText{row.Name}; }},
    {i32(MemoryFilterTypes::SkillKind), SkillsOf},
};
// Equal rarities are decided by id, and descending order turns that round too: of ids 3 and 7, 7
// comes first.
constexpr SortFilter<MemorySortFilterModel>::Sort MemorySorts[] = {
    {i32(SortTypes::Id), [](auto& row) { return Number(row.Id); }},
    {i32(SortTypes::Rarity), [](auto& row) { return Number(row.Rarity); },
     [](auto& a, auto& b) -> std::weak_ordering { return a.Id <=> b.Id; }},
};

// The keyword is looked for in the name of the memory, not of the episode.
constexpr SortFilter<MemoryEpisodeFilterViewModel>::Filter EpisodeFilters[] = {
    {i32(MemoryEpisodeFilterTypes::Keyword),
     [](auto& row) -> FieldValue { return SearchText{std::string(row.MemoryMaster->Name)}; }},
    {i32(MemoryEpisodeFilterTypes::Read),
     [](auto& row) { return Number(row.Episode->IsRead ? ReadType::Read : ReadType::Unread); }},
    {i32(MemoryEpisodeFilterTypes::Rarity), [](auto& row) { return Number(row.MemoryMaster->Rarity); }},
};
constexpr SortFilter<MemoryEpisodeFilterViewModel>::Sort EpisodeSorts[] = {
    {i32(SortTypes::Id), [](auto& row) { return Number(row.Episode->Id); }},
    {i32(SortTypes::Rarity), [](auto& row) { return Number(row.MemoryMaster->Rarity); }},
};

}  // namespace

const SortFilter<MemorySortFilterModel> MemorySortFilter{MemoryFilters, MemorySorts};
const SortFilter<MemoryEpisodeFilterViewModel> MemoryEpisodeSortFilter{EpisodeFilters, EpisodeSorts};

MemorySortFilterModel::MemorySortFilterModel(const IMemoryDB& db, const MemoryMaster& master)
    : Id(master.Id), Name(master.Name), Rarity(master.Rarity), SkillKinds(SkillKindsOf(db, master.Id)) {}

// The id from the master gives way to that of the player's own memory, so sorting by id follows
// the latter. The master has to exist.
MemorySortFilterModel::MemorySortFilterModel(const IMemoryDB& db, const Memory& memory)
    : MemorySortFilterModel(db, *memory.MMemoryId.Find()) {
  Id = memory.Id;
}

// Rarity has no row here, so a condition on it can only come from the settings saved for `list`.
SortFilterBar::Kind MemoryBar(SortFilterTypes list) {
  return {.List = list,
          .Rows = {{.FilterType = i32(MemoryFilterTypes::SkillKind), .Buttons = ButtonsOf(FilterCellTypes::SkillKind)}},
          .Inputs = {{.FilterType = i32(MemoryFilterTypes::Keyword), .Placeholder = "名前で検索"}}};
}

SortFilterBar::Kind MemoryEpisodeBar() {
  return {.List = SortFilterTypes::MemoryEpisode,
          .Inputs = {{.FilterType = i32(MemoryEpisodeFilterTypes::Keyword), .Placeholder = "名前で検索"}},
          .HasOrder = false,
          .DisableSort = true};
}
