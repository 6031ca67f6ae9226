#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/task.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/quest_preparation/clear_player.h"

class IAdjustedTime;
class IIconArgsFromThing;
class ILocationService;
class IMemoryDB;
class IThrottledApiService;
struct FriendLocationResult;
struct Location;
struct LocationMaster;
struct LocationNodeMaster;
struct RewardMaster;

ENUMERATION(QuestTypes, None, NormalBattle, HardBattle, Episode)
/// What kind of way it is, by its colour.
ENUMERATION(ThemaTypes, Normal, Branch, Hard)

/// A place on a map, as its way shows it. The first one is only where the way begins.
struct MainQuestMapCellArgs {
  i64 LocationNodeSequence{};
  std::string LocationName;
  ByName<QuestTypes> QuestType{};
  bool IsBoss = false;
  bool IsFirstNode = false, IsLastNode = false;
  bool IsCleared = false, IsCurrentNode = false;
  bool IsOpening = false;  // the player hasn't seen yet that it has opened
  std::string UnlockText;  // of one that opens on a later day
  ByName<ThemaTypes> Thema, NextThema;
  std::vector<ClearPlayer> ClearPlayers;  // who has come just as far
  list<one<RewardMaster>> RewardMasters;
  FIELDS(LocationNodeSequence, LocationName, QuestType, IsBoss, IsFirstNode, IsLastNode, IsCleared, IsCurrentNode,
         IsOpening, UnlockText, Thema, NextThema, ClearPlayers)
};

struct MainQuestScenarioViewModel {
  std::string ScenarioTitleText, BranchTitleText;
  std::vector<std::string> Figures;  // who stands there
  bool IsBranchScenario = false;
  FIELDS(ScenarioTitleText, BranchTitleText, Figures, IsBranchScenario)
};

/// Where the player is, and what begins there.
struct MainQuestViewModel {
  ByName<QuestTypes> QuestType{};
  i64 QuestMasterId{}, EpisodeMasterId{};
  std::string ChapterName, LocationName, QuestName;
  std::string UnlockDescriptionText;
  bool IsLock = false;    // something before it is still to be done
  bool AllClear = false;  // nothing further is open
  MainQuestScenarioViewModel Scenario;
  FIELDS(QuestType, ChapterName, LocationName, QuestName, IsLock, AllClear, Scenario)
};

/// A chapter that begins, and that the player hasn't seen yet.
struct ChapterOpening {
  std::string ChapterName, SubTitle, OverviewText;
  std::string Interlude;  // before a chapter that is one of several
  std::string Picture;
  bool IsBranchChapter = false;
  FIELDS(ChapterName, SubTitle, OverviewText, Picture)
};

/// One chapter of a map.
struct QuestMap {
  i64 LocationMasterId{}, ChapterMasterId{};
  bool IsFirstChapter = false;
  std::vector<MainQuestMapCellArgs> Cells;
  MainQuestViewModel Quest;
  std::string Background;
  std::optional<ChapterOpening> Chapter;

  /// The place at which the player is, or -1.
  int CurrentCell() const;
  bool HasStageOpening() const;
  /// The stage that has just opened looks like all other open ones from now on.
  void ShowOpenedStage();
};

/// A reward that is worth the way.
struct NextReward {
  std::string Condition;
  ::IconArgs IconArgs;
  FIELDS(Condition, IconArgs)
};

/// The maps on which stories and quests follow one another: those of the main story, and those of events.
class QuestMaps {
 public:
  /// The map of an event, or of the main story; none where there is no such map.
  one<LocationMaster> Find(LocationTypes type, opt<i64> eventMasterId) const;
  /// Also asks the server for the players who stand on the map.
  Task<QuestMap> Load(one<LocationMaster> location) const;
  QuestMap Of(const LocationMaster& location, const list<one<FriendLocationResult>>& people) const;
  std::optional<NextReward> NextRewardOf(const LocationMaster& location) const;

 private:
  std::vector<MainQuestMapCellArgs> CellsOf(const LocationMaster& location,
                                            const std::vector<one<LocationNodeMaster>>& stages,
                                            const LocationNodeMaster& current, const Location& progress,
                                            const list<one<FriendLocationResult>>& people) const;
  MainQuestViewModel QuestOf(LocationTypes type, const LocationNodeMaster& current, const Location& progress) const;
  std::optional<ChapterOpening> ChapterOf(const LocationNodeMaster& current, const Location& progress) const;
  std::string UnlockTextOf(const LocationNodeMaster& stage) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IIconArgsFromThing& icons = Given();
  ILocationService& locations = Given();
  IThrottledApiService& throttledApi = Given();
};

/// Of so many places, the one with which the visible part of the way begins.
int FirstVisibleCell(int current, int count);
