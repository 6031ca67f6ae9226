#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/enumerations.h"
#include "api/store/index.h"

// The tables that answer more than their rows and groups. IMemoryDB has them all.

/// Numbers from 1 up as bits of words, as `Tutorial.ClearedStages` holds the stages that a player has cleared.
std::vector<i32> IntsToBits(std::span<const i32> numbers);

/// The tutorials that may begin at one point of the game.
struct TutorialsAtPoint {
  struct Candidate {
    one<struct TutorialMaster> Tutorial;
    std::vector<i32> Conditions;  // the stages to clear first, as bits
  };
  std::vector<Candidate> Candidates;
  std::vector<i32> Stages;  // those of all candidates, as bits
};

class TutorialMasterMemoryTable : public MemoryTable<struct TutorialMaster> {
 public:
  GroupIndex<TutorialMaster> GetByCategory{*this, {.by = "Category"}};
  SingleIndex<TutorialMaster> GetByStageType{*this, {.by = "StageType"}};
  /// Without candidates where nothing may begin.
  TutorialsAtPoint GetByPerformAt(std::string_view point) const;
  std::vector<i64> EpisodeMasterIds() const;
  std::vector<i64> TalkMasterIds() const;

 private:
  void UpdateCache() override;
  std::map<std::string, TutorialsAtPoint, std::less<>> byPoint;
};

class UnlockFunctionMasterMemoryTable : public MemoryTable<struct UnlockFunctionMaster> {
 public:
  SingleIndex<UnlockFunctionMaster> GetByUnlockFunctionType{*this, {.by = "UnlockFunctionType"}};
  std::vector<one<UnlockFunctionMaster>> GetByPerformAt(std::string_view point) const;

 private:
  void UpdateCache() override;
  std::map<std::string, std::vector<one<UnlockFunctionMaster>>, std::less<>> byPoint;
};

struct ChapterMasterMemoryTable : MemoryTable<struct ChapterMaster> {
  /// 0 where there is none.
  i64 FirstMainChapterMasterId() const { return MainChapter(0); }
  i64 SecondMainChapterMasterId() const { return MainChapter(1); }

 private:
  i64 MainChapter(std::size_t place) const;
};

struct CharacterAffectionLevelMasterMemoryTable : MemoryTable<struct CharacterAffectionLevelMaster> {
  SingleIndex<CharacterAffectionLevelMaster> GetByAffectionLevel{
      *this, {.by = "AffectionLevel", .distinct = "AffectionLevel"}};
  i32 MinLevel() const;
};

struct CharacterLevelMasterMemoryTable : MemoryTable<struct CharacterLevelMaster> {
  SingleIndex<CharacterLevelMaster> GetByLevel{*this, {.by = "Level"}};
  i32 MinLevel() const;
};

struct LevelLinkLimitBreakMasterMemoryTable : MemoryTable<struct LevelLinkLimitBreakMaster> {
  SingleIndex<LevelLinkLimitBreakMaster> GetByLevel{*this, {.by = "Level"}};
  /// That of the last row.
  i32 MaxLevel() const;
};

struct MazeLevelMasterMemoryTable : MemoryTable<struct MazeLevelMaster> {
  GroupIndex<MazeLevelMaster> GetByMazeMasterId{*this, {.by = "MazeMasterId", .order = "LevelNumber"}};
  i32 MinLevel(i64 maze) const;
  i32 MaxLevel(i64 maze) const;
};

struct HomeSoundtrackMasterMemoryTable : MemoryTable<struct HomeSoundtrackMaster> {
  one<HomeSoundtrackMaster> GetByAssetId(std::string_view asset) const;
};

/// Teams without a logo or a background are not shown anywhere, and do not stay.
class CharacterTeamMasterMemoryTable : public MemoryTable<struct CharacterTeamMaster> {
  void UpdateCache() override;
};
