#include "api/store/tables.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/all.h"
#include "api/records/type.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"

namespace {

/// What `EffectJson` says about the points of the game at which a row comes up. It also holds settings of others.
struct Performance {
  std::string PerformAt;
  bool OnTheWay = false;
  FIELDS(PerformAt, OnTheWay)
};
struct Configuration {
  std::vector<Performance> Performances;
  std::vector<i32> Conditions;
  i32 Order = 0;
  FIELDS(Performances, Conditions, Order)
};

/// Every point at which a row comes up, in the order of the row's list. A text that cannot be read is logged, and its
/// row comes up nowhere.
template <class T, class Visit>
void EachPoint(const MemoryTable<T>& table, Visit visit) {
  for (auto row : table) {
    if (row->EffectJson.empty()) continue;
    auto json = ReadJson(row->EffectJson);
    if (!json) {
      Log::Warning(
          fmt::format("{} {} has an unreadable EffectJson: {}", table.RecordType().name, row->Id, json.error()));
      continue;
    }
    Configuration configuration;
    FromValue(*json, configuration);
    for (auto& performance : configuration.Performances) {
      if (!performance.PerformAt.empty() && !performance.OnTheWay) visit(row, performance.PerformAt, configuration);
    }
  }
}

template <class T>
T At(const std::map<std::string, T, std::less<>>& byPoint, std::string_view point) {
  auto found = byPoint.find(point);
  return found == byPoint.end() ? T{} : found->second;
}

template <class T, class Field>
std::vector<i64> Ids(const MemoryTable<T>& table, Field field) {
  std::vector<i64> ids;
  for (auto row : table) {
    if (auto& id = (*row).*field) ids.push_back(*id);
  }
  return ids;
}

template <class T>
i32 Least(const MemoryTable<T>& table, i32 T::* field) {
  i32 least{};
  for (bool first = true; auto row : table) {
    least = std::exchange(first, false) ? (*row).*field : std::min(least, (*row).*field);
  }
  return least;
}

}  // namespace

std::vector<i32> IntsToBits(std::span<const i32> numbers) {
  constexpr int BitsInInt = 32, Highest = 10'000;  // no game has more stages
  std::vector<i32> words;
  for (auto number : numbers) {
    if (number < 1 || number > Highest) continue;
    std::size_t word = (number - 1) / BitsInInt;
    if (word >= words.size()) words.resize(word + 1);
    words[word] |= static_cast<i32>(1u << (number - 1) % BitsInInt);
  }
  return words;
}

TutorialsAtPoint TutorialMasterMemoryTable::GetByPerformAt(std::string_view point) const { return At(byPoint, point); }
std::vector<i64> TutorialMasterMemoryTable::EpisodeMasterIds() const {
  return Ids(*this, &TutorialMaster::EpisodeMasterId);
}
std::vector<i64> TutorialMasterMemoryTable::TalkMasterIds() const { return Ids(*this, &TutorialMaster::TalkMasterId); }

void TutorialMasterMemoryTable::UpdateCache() {
  struct Entry {
    one<TutorialMaster> tutorial;
    Configuration configuration;
  };
  std::map<std::string, std::vector<Entry>> entries;
  EachPoint(*this, [&](auto& tutorial, auto& point, auto& configuration) {
    entries[point].push_back({tutorial, configuration});
  });

  byPoint.clear();
  for (auto& [point, all] : entries) {
    std::ranges::stable_sort(all, {}, [](auto& entry) { return entry.configuration.Order; });
    std::vector<i32> stages;
    auto& found = byPoint[point];
    for (auto& [tutorial, configuration] : all) {
      found.Candidates.push_back({tutorial, IntsToBits(configuration.Conditions)});
      stages.push_back(static_cast<i32>(tutorial->StageType));
    }
    found.Stages = IntsToBits(stages);
  }
}

std::vector<one<UnlockFunctionMaster>> UnlockFunctionMasterMemoryTable::GetByPerformAt(std::string_view point) const {
  return At(byPoint, point);
}

void UnlockFunctionMasterMemoryTable::UpdateCache() {
  byPoint.clear();
  EachPoint(*this, [&](auto& function, auto& point, auto&) { byPoint[point].push_back(function); });
}

i64 ChapterMasterMemoryTable::MainChapter(std::size_t place) const {
  std::vector<one<ChapterMaster>> main;
  for (auto chapter : *this) {
    if (chapter->EventMasterId && chapter->EventMasterId->Type == EventTypes::MainQuest) main.push_back(chapter);
  }
  std::ranges::stable_sort(main, {}, [](auto& chapter) { return chapter->Order; });
  return place < main.size() ? main[place]->Id : 0;
}

i32 CharacterAffectionLevelMasterMemoryTable::MinLevel() const {
  return Least(*this, &CharacterAffectionLevelMaster::AffectionLevel);
}
i32 CharacterLevelMasterMemoryTable::MinLevel() const { return Least(*this, &CharacterLevelMaster::Level); }

i32 LevelLinkLimitBreakMasterMemoryTable::MaxLevel() const {
  i32 last{};
  for (auto row : *this) last = row->Level;
  return last;
}

i32 MazeLevelMasterMemoryTable::MinLevel(i64 maze) const { return GetByMazeMasterId[maze].First()->LevelNumber; }
i32 MazeLevelMasterMemoryTable::MaxLevel(i64 maze) const { return GetByMazeMasterId[maze].Last()->LevelNumber; }

one<HomeSoundtrackMaster> HomeSoundtrackMasterMemoryTable::GetByAssetId(std::string_view asset) const {
  auto found = std::ranges::find_if(*this, [&](auto track) { return track->AssetId == asset; });
  return found == end() ? one<HomeSoundtrackMaster>() : *found;
}

void CharacterTeamMasterMemoryTable::UpdateCache() {
  for (auto team : *this) {
    if (team->LogoAssetId.empty() || team->BackgroundAssetId.empty()) Remove(team->Id);
  }
}
