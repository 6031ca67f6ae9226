#pragma once

#include "api/records/enumerations.h"
#include "game_ui/sorting/sort_filter_bar.h"

class IMemoryDB;
struct Episode;
struct EpisodeMaster;
struct Memory;
struct MemoryMaster;

enum class MemoryFilterTypes { Rarity, Keyword, SkillKind };

struct MemorySortFilterModel {
  i64 Id{};
  std::string Name;
  MemoryRarities Rarity{};
  std::vector<::SkillKinds> SkillKinds;

  MemorySortFilterModel() = default;
  MemorySortFilterModel(const IMemoryDB& db, const Memory& memory);
  MemorySortFilterModel(const IMemoryDB& db, const MemoryMaster& master);
};
extern const SortFilter<MemorySortFilterModel> MemorySortFilter;
/// With the kinds of skills to choose from, and a search. Party formation has settings of its own.
SortFilterBar::Kind MemoryBar(SortFilterTypes list = SortFilterTypes::Memory);

enum class MemoryEpisodeFilterTypes { Keyword, Read, Rarity };

struct MemoryEpisodeFilterViewModel {
  one<::EpisodeMaster> EpisodeMaster;
  one<::Episode> Episode;  // none as long as the player has not read it
  one<::MemoryMaster> MemoryMaster;
};
extern const SortFilter<MemoryEpisodeFilterViewModel> MemoryEpisodeSortFilter;
SortFilterBar::Kind MemoryEpisodeBar();
