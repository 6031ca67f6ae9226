#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/sorting/memory_sort_filter.h"

class IAdjustedTime;
class IEpisodeService;
class ILocationService;
class IMemoryDB;
struct ChapterMaster;

/// A story, or what holds several, as it stands in the library.
struct EpisodeCell {
  i64 Id{}, EventGroupMasterId{};
  std::string Title, SubTitle, Picture;
  bool Viewable = false, HasUnreadBadge = false;
  std::string LockMessage;      // on the cell
  std::string UnlockCondition;  // for who taps it
  // Only a student's own story has these:
  bool HasCharacter = false;  // the player knows her
  bool HasMemory = false, IsFavorite = false;
  i32 AffectionLevel{}, UnlockConditionAffectionLevel{};
  double AffectionPart{};  // of the way to that level
  FIELDS(Id, Title, SubTitle, Picture, Viewable, HasUnreadBadge, LockMessage, HasCharacter, HasMemory, IsFavorite,
         AffectionLevel, UnlockConditionAffectionLevel, AffectionPart)
};

/// A part of the main story, with the chapters that it has on the player's way.
struct MainChapterPanel {
  struct Chapter {
    i64 ChapterMasterId{};
    std::string Title, UnlockDescription;
    bool IsLock = false;
    FIELDS(ChapterMasterId, Title, UnlockDescription, IsLock)
  };
  i64 Id{};
  std::string SubTitle, Description, Picture;
  std::vector<Chapter> Chapters;
  FIELDS(Id, SubTitle, Description, Picture, Chapters)
};

/// The rules by which stories are listed, and open.
class EpisodeShelves {
 public:
  std::vector<EpisodeCell> MainChapters() const;
  MainChapterPanel PanelOf(i64 chapterGroup) const;
  /// What can be read comes first in all of these.
  std::vector<EpisodeCell> EventChapters(const std::vector<i64>& chapters) const;
  std::vector<EpisodeCell> CharacterEpisodes(const std::vector<i64>& episodes) const;
  std::vector<EpisodeCell> MemoryEpisodes(const std::vector<i64>& episodes) const;
  /// In their order. Of episodes that replace each other on the main story's map only the player's is there.
  std::vector<EpisodeCell> EpisodesOf(i64 chapter, opt<i64> eventGroup) const;

  std::vector<CharacterEpisodeFilterModel> CharacterModels(const std::vector<i64>& episodes) const;
  std::vector<MemoryEpisodeFilterViewModel> MemoryModels(const std::vector<i64>& episodes) const;
  /// The player's students whose stories are still closed.
  std::vector<i64> CharactersWithLockedEpisodes(const std::vector<i64>& episodes) const;

 private:
  bool IsRead(i64 episode) const;
  bool IsShownOnMap(i64 episode) const;
  one<ChapterMaster> FirstChapterOf(i64 chapterGroup) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IEpisodeService& episodes = Given();
  ILocationService& locations = Given();
};
